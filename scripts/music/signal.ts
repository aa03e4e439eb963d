/** Basic audio signal processing. */

export const rate = 44100;

/** A seeded random generator from 0 to 1, so that the same music can be rendered again. */
export function chance(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

/** White noise from -1 to 1. */
export function noise(length: number, seed: number): Float32Array {
  const random = chance(seed);
  return Float32Array.from({ length }, () => random() * 2 - 1);
}

/** A random value between -1 and 1 that changes smoothly, about `turns` times per second. */
export function drift(turns: number, seed: number): (time: number) => number {
  const random = chance(seed);
  const stops = Array.from({ length: 512 }, () => random() * 2 - 1);
  return (time) => {
    const place = time * turns;
    const [before, after] = [stops[Math.floor(place) % 512], stops[(Math.floor(place) + 1) % 512]];
    const part = place % 1;
    return before + (after - before) * part * part * (3 - 2 * part);
  };
}

/** Rises smoothly from 0 to 1 between two times. */
export function rise(time: number, from: number, to: number): number {
  const part = Math.min(Math.max((time - from) / (to - from), 0), 1);
  return part * part * (3 - 2 * part);
}

export const hertz = (pitch: number) => 440 * 2 ** ((pitch - 69) / 12);

type FilterKind = 'low' | 'high' | 'band';

/** A second-order (biquad) filter. "band" has a gain of 1 at its centre frequency. */
export function filter(kind: FilterKind, frequency: number, q = 0.707): (sample: number) => number {
  const turn = (2 * Math.PI * frequency) / rate;
  const cos = Math.cos(turn);
  const alpha = Math.sin(turn) / (2 * q);
  const scale = 1 / (1 + alpha);
  const b = {
    low: [(1 - cos) / 2, 1 - cos, (1 - cos) / 2],
    high: [(1 + cos) / 2, -1 - cos, (1 + cos) / 2],
    band: [alpha, 0, -alpha],
  }[kind].map((value) => value * scale);
  const a1 = -2 * cos * scale;
  const a2 = (1 - alpha) * scale;
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  return (x) => {
    const y = b[0] * x + b[1] * x1 + b[2] * x2 - a1 * y1 - a2 * y2;
    [x2, x1, y2, y1] = [x1, x, y1, y];
    return y;
  };
}
