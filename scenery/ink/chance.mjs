/** Seeded random numbers, and smooth noise made from them: the same seed always paints the same picture. */

/** A seeded random generator with the distributions that the paintings need. */
export function chance(seed) {
  let state = (Math.imul(seed + 1, 2654435761) ^ 0x9e3779b9) >>> 0;
  const next = () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
  return Object.assign(next, {
    between: (low, high) => low + (high - low) * next(),
    /** Returns a number near `middle`, and rarely one far away from it. */
    about: (middle, spread) => middle + (next() + next() + next() - 1.5) * (spread / 0.75),
    whole: (low, high) => low + Math.floor(next() * (high - low + 1)),
    one: (list) => list[Math.floor(next() * list.length)],
    happens: (share) => next() < share,
    sign: () => (next() < 0.5 ? -1 : 1),
  });
}

export const clamp = (value, low = 0, high = 1) => (value < low ? low : value > high ? high : value);
export const mix = (a, b, part) => a + (b - a) * part;

/** Smoothstep: 0 at `from`, 1 at `to`, with a smooth transition. */
export function ease(from, to, value) {
  const part = clamp((value - from) / (to - from));
  return part * part * (3 - 2 * part);
}

const size = 256;

/** Smooth two-dimensional noise, about -1 to 1. */
export function noise(seed) {
  const random = chance(seed + 7919);
  const order = Uint8Array.from({ length: size }, (_, index) => index);
  for (let index = size - 1; index > 0; index--) {
    const other = Math.floor(random() * (index + 1));
    [order[index], order[other]] = [order[other], order[index]];
  }
  const gx = Float32Array.from(order, (value) => Math.cos((value / size) * Math.PI * 2) * 1.5);
  const gy = Float32Array.from(order, (value) => Math.sin((value / size) * Math.PI * 2) * 1.5);
  return (x, y) => {
    const x0 = Math.floor(x);
    const y0 = Math.floor(y);
    const fx = x - x0;
    const fy = y - y0;
    const left = order[x0 & 255];
    const right = order[(x0 + 1) & 255];
    const a = order[(left + y0) & 255];
    const b = order[(right + y0) & 255];
    const c = order[(left + y0 + 1) & 255];
    const d = order[(right + y0 + 1) & 255];
    const u = fx * fx * fx * (fx * (fx * 6 - 15) + 10);
    const v = fy * fy * fy * (fy * (fy * 6 - 15) + 10);
    const top = (gx[a] * fx + gy[a] * fy) * (1 - u) + (gx[b] * (fx - 1) + gy[b] * fy) * u;
    const foot = (gx[c] * fx + gy[c] * (fy - 1)) * (1 - u) + (gx[d] * (fx - 1) + gy[d] * (fy - 1)) * u;
    return top * (1 - v) + foot * v;
  };
}

/** Fractal noise: the sum of several octaves, as in clouds and stones. */
export function layered(seed, octaves = 4) {
  const single = noise(seed);
  return (x, y) => {
    let sum = 0;
    let strength = 0.55;
    for (let octave = 0; octave < octaves; octave++) {
      sum += single(x + octave * 31.7, y - octave * 17.3) * strength;
      x *= 2.03;
      y *= 2.03;
      strength *= 0.5;
    }
    return sum;
  };
}
