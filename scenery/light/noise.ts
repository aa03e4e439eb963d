/** Smooth two- and three-dimensional noise, about -1 to 1, for clouds, terrain, bark and waves. */
import { Random } from './random';

/**
 * The numbers 0 to 255 in shuffled order, stored twice in a row. The noise functions look up one
 * coordinate, add the next one to the result and look that up again, which gives each grid point a
 * repeatable pseudo-random number.
 */
const table = new Uint8Array(512);
/**
 * The shuffle and the slopes draw from this one generator with a fixed seed, so an additional draw
 * before or between them changes the noise.
 */
const order = new Random(7);
for (let i = 0; i < 256; i++) table[i] = i;
for (let i = 255; i > 0; i--) {
  const j = Math.floor(order.next() * (i + 1));
  [table[i], table[j]] = [table[j], table[i]];
}
// With the second copy, ix + 1 = 256 reads the same entry as 0, and the largest sum, 255 + 255 + 1
// = 511, still fits.
table.copyWithin(256, 0, 256);

/**
 * Unit vectors spread evenly over the sphere, since z and the angle are both uniform.
 */
const slopes = new Float32Array(256 * 3);
for (let i = 0; i < 256; i++) {
  const z = order.between(-1, 1);
  const round = order.between(0, 2 * Math.PI);
  slopes.set([Math.cos(round) * Math.sqrt(1 - z * z), Math.sin(round) * Math.sqrt(1 - z * z), z], i * 3);
}
/**
 * 256 directions as pairs of cosine and sine: number 64 is at 128 and 129 and points along y.
 */
const circle = Float32Array.from({ length: 512 }, (_, i) =>
  i % 2 ? Math.sin((((i - 1) / 2) * Math.PI) / 128) : Math.cos(((i / 2) * Math.PI) / 128),
);

/**
 * Slope and curvature are 0 at both ends, so that neighbouring cells join without creases.
 */
const ease = (t: number) => t * t * t * (t * (t * 6 - 15) + 10);

/**
 * Blends the slopes of the four surrounding grid points. The result is 0 at whole coordinates and
 * repeats every 256 units; the mask also wraps negative cells, -1 to 255. In the middle of a cell
 * it can reach 0.707 * 1.5 = 1.06.
 */
export function noise2(x: number, y: number): number {
  const fx = Math.floor(x);
  const fy = Math.floor(y);
  const u = x - fx;
  const v = y - fy;
  const ix = fx & 255;
  const iy = fy & 255;
  const a = table[ix] + iy;
  const b = table[ix + 1] + iy;
  const g00 = table[a & 511] * 2;
  const g10 = table[b & 511] * 2;
  const g01 = table[(a + 1) & 511] * 2;
  const g11 = table[(b + 1) & 511] * 2;
  const n00 = circle[g00] * u + circle[g00 + 1] * v;
  const n10 = circle[g10] * (u - 1) + circle[g10 + 1] * v;
  const n01 = circle[g01] * u + circle[g01 + 1] * (v - 1);
  const n11 = circle[g11] * (u - 1) + circle[g11 + 1] * (v - 1);
  const s = ease(u);
  const low = n00 + (n10 - n00) * s;
  return (low + (n01 + (n11 - n01) * s - low) * ease(v)) * 1.5;
}

function corner(hash: number, dx: number, dy: number, dz: number): number {
  const g = table[hash & 511] * 3;
  return slopes[g] * dx + slopes[g + 1] * dy + slopes[g + 2] * dz;
}

export function noise3(x: number, y: number, z: number): number {
  const fx = Math.floor(x);
  const fy = Math.floor(y);
  const fz = Math.floor(z);
  const u = x - fx;
  const v = y - fy;
  const w = z - fz;
  const ix = fx & 255;
  const iy = fy & 255;
  const iz = fz & 255;
  const a = table[ix] + iy;
  const b = table[ix + 1] + iy;
  const a0 = table[a & 511] + iz;
  const a1 = table[(a + 1) & 511] + iz;
  const b0 = table[b & 511] + iz;
  const b1 = table[(b + 1) & 511] + iz;
  const s = ease(u);
  const t = ease(v);
  // The first digit is the step in y, the second that in z; the blend along x comes first.
  const x00 = corner(a0, u, v, w);
  const x10 = corner(a1, u, v - 1, w);
  const x01 = corner(a0 + 1, u, v, w - 1);
  const x11 = corner(a1 + 1, u, v - 1, w - 1);
  const y00 = x00 + (corner(b0, u - 1, v, w) - x00) * s;
  const y10 = x10 + (corner(b1, u - 1, v - 1, w) - x10) * s;
  const y01 = x01 + (corner(b0 + 1, u - 1, v, w - 1) - x01) * s;
  const y11 = x11 + (corner(b1 + 1, u - 1, v - 1, w - 1) - x11) * s;
  const near = y00 + (y10 - y00) * t;
  return (near + (y01 + (y11 - y01) * t - near) * ease(w)) * 1.5;
}

/** Fractal noise: the sum of several octaves. */
export function layers2(x: number, y: number, octaves: number, gain = 0.5): number {
  let sum = 0;
  let strength = 1;
  let total = 0;
  for (let i = 0; i < octaves; i++) {
    sum += noise2(x, y) * strength;
    total += strength;
    strength *= gain;
    // Each octave is rotated, so that the grid isn't visible.
    const turned = 1.616 * x + 1.176 * y + 17.3;
    // This needs the old x, hence the detour through `turned`. The step enlarges by about 2 and
    // turns by 36 degrees.
    y = -1.176 * x + 1.616 * y + 5.1;
    x = turned;
  }
  // Dividing by the total keeps the range of a single octave. With 0 octaves the result is NaN.
  return sum / total;
}

export function layers3(x: number, y: number, z: number, octaves: number, gain = 0.5): number {
  let sum = 0;
  let strength = 1;
  let total = 0;
  for (let i = 0; i < octaves; i++) {
    sum += noise3(x, y, z) * strength;
    total += strength;
    strength *= gain;
    x = x * 2.03 + 11.7;
    y = y * 2.01 + 3.1;
    z = z * 2.02 + 7.9;
  }
  return sum / total;
}

/** Ridged noise with sharp crests and smooth valleys, 0 to 1. */
export function ridges(x: number, y: number, octaves: number, gain = 0.5): number {
  let sum = 0;
  let strength = 1;
  let total = 0;
  let weight = 1;
  for (let i = 0; i < octaves; i++) {
    const crest = 1 - Math.min(Math.abs(noise2(x, y)) * 1.3, 1);
    const level = crest * crest * weight;
    sum += level * strength;
    total += strength;
    // Valleys suppress the finer octaves: noise of 0.5 gives a crest of 0.35, a level of 0.1225
    // and a next weight of 0.22.
    weight = Math.min(level * 1.8, 1);
    strength *= gain;
    const turned = 1.616 * x + 1.176 * y + 31.7;
    y = -1.176 * x + 1.616 * y + 9.2;
    x = turned;
  }
  return sum / total;
}

/** A random number from 0 to 1 for a grid cell, without smoothing. */
export function cell(x: number, y: number, z = 0): number {
  // Fractions are cut off towards 0, so callers must round down first. Different z values give
  // independent numbers for the same cell, as the stars use them.
  let h = Math.imul(x | 0, 0x27d4eb2d) ^ Math.imul(y | 0, 0x165667b1) ^ Math.imul(z | 0, 0x9e3779b1);
  h = Math.imul(h ^ (h >>> 15), 0x85ebca6b);
  h = Math.imul(h ^ (h >>> 13), 0xc2b2ae35);
  return ((h ^ (h >>> 16)) >>> 0) / 4294967296;
}
