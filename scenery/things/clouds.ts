/** Volumetric clouds: sunlight is absorbed on its way through them. */
import { skyLight } from '../light/air';
import type { Air } from '../light/expose';
import { cell, layers2 } from '../light/noise';
import type { Sky, Sun } from '../light/sky';
import { clamp, mix, smooth } from '../light/vectors';

const side = 96;

/** A tileable volume of fractal noise for the shapes of the clouds, 0 to 1. */
let heaps: Float32Array | undefined;

function makeHeaps(): Float32Array {
  const volume = new Float32Array(side ** 3);
  for (const [count, strength] of [[5, 0.58], [11, 0.28], [23, 0.14]]) {
    const points = Float32Array.from({ length: count ** 3 * 3 }, (_, i) => cell(i, count, 5));
    for (let z = 0, at = 0; z < side; z++) {
      for (let y = 0; y < side; y++) {
        for (let x = 0; x < side; x++, at++) {
          volume[at] += strength * (1 - nearest(points, count, (x / side) * count, (y / side) * count, (z / side) * count));
        }
      }
    }
  }
  return volume;
}

function nearest(points: Float32Array, count: number, x: number, y: number, z: number): number {
  const [ix, iy, iz] = [Math.floor(x), Math.floor(y), Math.floor(z)];
  let best = 4;
  for (let k = -1; k <= 1; k++) {
    for (let j = -1; j <= 1; j++) {
      for (let i = -1; i <= 1; i++) {
        const cx = (ix + i + count) % count;
        const cy = (iy + j + count) % count;
        const cz = (iz + k + count) % count;
        const at = ((cz * count + cy) * count + cx) * 3;
        const dx = ix + i + points[at] - x;
        const dy = iy + j + points[at + 1] - y;
        const dz = iz + k + points[at + 2] - z;
        const distance = dx * dx + dy * dy + dz * dz;
        if (distance < best) best = distance;
      }
    }
  }
  return Math.min(Math.sqrt(best), 1);
}

/** Reads the volume. `x`, `y` and `z` are in multiples of its size. */
function heap(volume: Float32Array, x: number, y: number, z: number): number {
  x = (x - Math.floor(x)) * side;
  y = (y - Math.floor(y)) * side;
  z = (z - Math.floor(z)) * side;
  const ix = x | 0;
  const iy = y | 0;
  const iz = z | 0;
  const u = x - ix;
  const v = y - iy;
  const w = z - iz;
  const x1 = ix + 1 === side ? 0 : ix + 1;
  const a = (iz * side + iy) * side;
  const b = (iz * side + (iy + 1 === side ? 0 : iy + 1)) * side;
  const up = iz + 1 === side ? -iz * side * side : side * side;
  const near = (volume[a + ix] * (1 - u) + volume[a + x1] * u) * (1 - v) + (volume[b + ix] * (1 - u) + volume[b + x1] * u) * v;
  const c = a + up;
  const d = b + up;
  const far = (volume[c + ix] * (1 - u) + volume[c + x1] * u) * (1 - v) + (volume[d + ix] * (1 - u) + volume[d + x1] * u) * v;
  return near + (far - near) * w;
}

export interface CloudLayer {
  /** The minimum and maximum height of the clouds. */
  base: number;
  top: number;
  /** The fraction of the sky that the clouds cover. */
  cover: number;
  /** The width of a single cloud. */
  size: number;
  /** The fraction of light that the clouds absorb per unit of distance. */
  thickness?: number;
  /** The shape of the clouds: 1 for a flat layer, 0 for towering clouds. */
  flat?: number;
  far?: number;
  steps?: number;
  seed?: number;
}

export function clouds(layer: CloudLayer, sky: Sky, sun?: Sun): Air {
  const { base, top, cover, size, thickness = 4 / size, flat = 0, far = size * 60, steps = 28, seed = 0 } = layer;
  const volume = (heaps ??= makeHeaps());
  const around = skyLight(sky);
  const deep = top - base;
  const scale = 1 / (size * 5);

  /** Returns the cloud cover at a position. */
  const coverAt = (x: number, z: number) => cover + 0.55 * layers2(x * scale * 1.3 + seed * 3.7, z * scale * 1.3 - seed, 2);

  const density = (x: number, y: number, z: number, here: number, fine: boolean): number => {
    const height = (y - base) / deep;
    if (height <= 0 || height >= 1) return 0;
    const profile = Math.min(height * 6, 1) * (1 - height ** (2 + 3 * flat)) ** 0.6;
    let value = heap(volume, x * scale + seed * 0.37, y * scale, z * scale) * profile - (1 - clamp(here)) * 0.72 - 0.08;
    if (value <= 0) return 0;
    if (fine) value -= (1 - heap(volume, x * scale * 3.9, y * scale * 3.9 + seed, z * scale * 3.9)) * 0.22 * (1 - Math.min(value * 3, 1) * 0.7);
    return value <= 0 ? 0 : Math.min(value * 5, 1) * thickness;
  };

  const toSun = sun?.direction ?? [0, 1, 0];
  const lightSteps = 4;
  const reach = Math.min(deep, size * 1.6);

  return (ray, distance, out, chance) => {
    out.fill(1, 0, 3).fill(0, 3);
    const { x, y, z, dx, dy, dz } = ray;
    const slope = Math.abs(dy) < 1e-5 ? 1e-5 : dy;
    const one = (base - y) / slope;
    const two = (top - y) / slope;
    const start = Math.max(Math.min(one, two), 0);
    const end = Math.min(Math.max(one, two), distance, far);
    if (start >= end) return;

    const cosine = dx * toSun[0] + dy * toSun[1] + dz * toSun[2];
    const spread = 0.7 * lobe(cosine, 0.72) + 0.3 * lobe(cosine, -0.15);
    let left = 1;
    // The steps grow with the distance, because distant clouds are small in the picture.
    const growth = Math.min(end / Math.max(start, size * 0.5), 40);
    for (let i = 0; i < steps && left > 0.01; i++) {
      const at = (i + chance) / steps;
      const t = start + (end - start) * ((growth ** at - 1) / (growth - 1 || 1));
      const step = (end - start) * ((growth ** ((i + 1) / steps) - growth ** (i / steps)) / (growth - 1 || 1));
      const px = x + dx * t;
      const py = y + dy * t;
      const pz = z + dz * t;
      const local = coverAt(px, pz);
      const here = local > 0 ? density(px, py, pz, local, true) : 0;
      if (here === 0) continue;
      const passed = Math.exp(-here * step);
      const caught = left * (1 - passed);
      left *= passed;
      const height = clamp((py - base) / deep);
      const open = mix(0.35, 1, height);
      // Distant clouds fade into the colour of the sky behind them.
      const clear = 1 - smooth(far * 0.35, far, t);
      let lit = 0;
      if (sun) {
        let depth = 0;
        for (let k = 0; k < lightSteps; k++) {
          const way = reach * ((k + 0.5) / lightSteps) ** 2;
          const long = reach * (((k + 1) / lightSteps) ** 2 - (k / lightSteps) ** 2);
          depth += density(px + toSun[0] * way, py + toSun[1] * way, pz + toSun[2] * way, local, false) * long;
        }
        // Approximates multiple scattering, which carries light deeper into the cloud than direct light.
        lit = spread * Math.exp(-depth) + 0.3 * spread * Math.exp(-depth * 0.25) + 0.045 * Math.exp(-depth * 0.08);
      }
      for (let c = 0; c < 3; c++) out[3 + c] += caught * clear * (around[c] * open * 0.8 + (sun ? sun.colour[c] * lit : 0));
      const vanished = caught * (1 - clear);
      for (let c = 0; c < 3; c++) out[c] += vanished;
    }
    for (let c = 0; c < 3; c++) out[c] += left - 1;
  };
}

const lobe = (cosine: number, forward: number) =>
  (1 - forward ** 2) / (4 * Math.PI * (1 + forward ** 2 - 2 * forward * cosine) ** 1.5);
