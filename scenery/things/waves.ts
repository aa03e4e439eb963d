/** The surface of the sea: the sum of thousands of waves from an ocean wave spectrum. */
import { hex } from '../light/colours';
import type { Material } from '../light/materials';
import { straighten } from '../light/materials';
import { Random } from '../light/random';

export interface Wind {
  seed?: number;
  /** The wind speed in metres per second: 3 for a lake with ripples, 12 for a rough sea. */
  speed: number;
  /** The direction of the wind in degrees, see `towards`. */
  bearing?: number;
  /** The side length of the square of waves, which is repeated over the surface. */
  width?: number;
}

const cells = 512;

export class Waves {
  readonly width: number;
  private readonly heights: Float32Array;

  constructor({ seed = 1, speed, bearing = 0, width = 120 }: Wind) {
    this.width = width;
    const random = new Random(seed);
    const real = new Float64Array(cells * cells);
    const imaginary = new Float64Array(cells * cells);
    const [wx, wz] = [Math.sin((bearing * Math.PI) / 180), -Math.cos((bearing * Math.PI) / 180)];
    const longest = (speed * speed) / 9.81;
    for (let j = 0; j < cells; j++) {
      for (let i = 0; i < cells; i++) {
        const kx = ((i < cells / 2 ? i : i - cells) * 2 * Math.PI) / width;
        const kz = ((j < cells / 2 ? j : j - cells) * 2 * Math.PI) / width;
        const k = Math.hypot(kx, kz);
        if (k === 0) continue;
        const along = (kx * wx + kz * wz) / k;
        const energy = (Math.exp(-1 / (k * longest) ** 2) / k ** 4) * (0.15 + along * along) * Math.exp(-(((k * width) / cells / 2.2) ** 2));
        const height = Math.sqrt(energy) * (2 * Math.PI) / width * 0.09;
        real[j * cells + i] = random.spread() * height;
        imaginary[j * cells + i] = random.spread() * height;
      }
    }
    transform(real, imaginary);
    this.heights = Float32Array.from(real);
  }

  at(x: number, z: number): number {
    const u = (x / this.width) * cells;
    const v = (z / this.width) * cells;
    const fu = Math.floor(u);
    const fv = Math.floor(v);
    const s = u - fu;
    const t = v - fv;
    const i = fu & (cells - 1);
    const j = (fv & (cells - 1)) * cells;
    const i1 = (i + 1) & (cells - 1);
    const j1 = (j + cells) & (cells * cells - 1);
    const { heights } = this;
    const a = heights[j + i] + (heights[j + i1] - heights[j + i]) * s;
    const b = heights[j1 + i] + (heights[j1 + i1] - heights[j1 + i]) * s;
    return a + (b - a) * t;
  }
}

/** Sums up the waves with a two-dimensional fast Fourier transform: first the rows, then the columns. */
function transform(real: Float64Array, imaginary: Float64Array) {
  for (const [line, step] of [[cells, 1], [1, cells]]) {
    for (let n = 0; n < cells; n++) transformLine(real, imaginary, n * line, step);
  }
}

function transformLine(real: Float64Array, imaginary: Float64Array, start: number, step: number) {
  for (let i = 1, j = 0; i < cells; i++) {
    let bit = cells >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i >= j) continue;
    const [a, b] = [start + i * step, start + j * step];
    [real[a], real[b]] = [real[b], real[a]];
    [imaginary[a], imaginary[b]] = [imaginary[b], imaginary[a]];
  }
  for (let size = 2; size <= cells; size *= 2) {
    const half = size / 2;
    for (let k = 0; k < half; k++) {
      const c = Math.cos((2 * Math.PI * k) / size);
      const s = Math.sin((2 * Math.PI * k) / size);
      for (let i = k; i < cells; i += size) {
        const a = start + i * step;
        const b = a + half * step;
        const r = real[b] * c - imaginary[b] * s;
        const m = real[b] * s + imaginary[b] * c;
        real[b] = real[a] - r;
        imaginary[b] = imaginary[a] - m;
        real[a] += r;
        imaginary[a] += m;
      }
    }
  }
}

/** Deep water, which reflects and scatters some light in its own colour. `ripples` add fine waves to the normals. */
export function water(colour: string, ripples?: Waves, strength = 1): Material {
  const [r, g, b] = hex(colour);
  const step = ripples ? ripples.width / cells : 0;
  return (spot, surface) => {
    surface.r = r;
    surface.g = g;
    surface.b = b;
    surface.shine = 0.02;
    surface.roughness = 0;
    if (!ripples) return;
    const here = ripples.at(spot.x, spot.z);
    spot.nx -= ((ripples.at(spot.x + step, spot.z) - here) / step) * strength;
    spot.nz -= ((ripples.at(spot.x, spot.z + step) - here) / step) * strength;
    straighten(spot);
  };
}
