import type { Colour } from './colours';
import type { Air } from './expose';
import { noise3 } from './noise';
import type { Sky, Sun } from './sky';

export interface Mist {
  /** How much light is lost per unit of way at the height `level`. */
  thickness: number;
  level?: number;
  /** The height over which it thins out to a third. Leave it out for air that is the same everywhere. */
  depth?: number;
  /** 0 is even, 1 torn into banks with clear air between. */
  torn?: number;
  /** How large the banks are. */
  size?: number;
  /** Clear air: blue light is lost sooner, as over mountains far away. */
  blue?: number;
  /** How far it reaches. */
  far?: number;
  /** The light in it; else what the sky and the sun give. */
  colour?: Colour;
  seed?: number;
}

/** Mist and haze, lit by the sky and, towards the sun, by the sun. */
export function mist({ thickness, level = 0, depth = Infinity, torn = 0, size = 100, blue = 0, far = 1e5, colour, seed = 0 }: Mist, sky: Sky, sun?: Sun): Air {
  const around = colour ?? skyLight(sky);
  const loss = [1 - 0.45 * blue, 1, 1 + 0.9 * blue];
  // Few, as each ray takes them at other places.
  const steps = torn > 0 ? 10 : 6;
  return (ray, distance, out, chance) => {
    const way = Math.min(distance, far);
    let sum = 0;
    // What even air does to the sky is part of the sky's own colour.
    if (depth === Infinity && torn === 0) sum = distance === Infinity ? 0 : thickness * way;
    else {
      for (let i = 0; i < steps; i++) {
        const from = (i / steps) ** 1.6;
        const to = ((i + 1) / steps) ** 1.6;
        const t = way * (from + (to - from) * chance);
        const y = ray.y + ray.dy * t;
        let here = thickness * Math.exp(-Math.max(y - level, 0) / depth);
        if (torn > 0 && here > thickness * 0.002) {
          const x = (ray.x + ray.dx * t) / size;
          const z = (ray.z + ray.dz * t) / size;
          const h = (y / size) * 2.2;
          const bank = noise3(x + seed, h, z) + 0.55 * noise3(x * 2.6, h * 2.6 + seed, z * 2.6);
          const share = 0.5 + bank * 1.15;
          here *= 1 - torn + torn * (share < 0 ? 0 : share * share * 2);
        }
        sum += here * way * (to - from);
      }
    }
    let forward = 0;
    if (sun) {
      const [sx, sy, sz] = sun.direction;
      const toSun = ray.dx * sx + ray.dy * sy + ray.dz * sz;
      forward = 0.08 * (0.64 / (1.36 - 1.2 * toSun) ** 1.5) * 0.5 + 0.02;
    }
    for (let c = 0; c < 3; c++) {
      const left = Math.exp(-sum * loss[c]);
      out[c] = left;
      out[3 + c] = (1 - left) * (around[c] + (sun ? sun.colour[c] * forward : 0));
    }
  };
}

/** One air behind the other. */
export function airs(...all: readonly Air[]): Air {
  const part = new Float64Array(6);
  return (ray, distance, out, chance) => {
    out.fill(1, 0, 3).fill(0, 3);
    for (const air of all) {
      air(ray, distance, part, chance);
      for (let c = 0; c < 3; c++) {
        out[3 + c] = out[3 + c] * part[c] + part[3 + c];
        out[c] *= part[c];
      }
    }
  };
}

/** The mean light of a sky, more of it from near the horizon, where most of what one sees through mist lies. */
export function skyLight(sky: Sky): Colour {
  const sum = [0, 0, 0];
  const light = new Float64Array(3);
  const rays = 64;
  for (let i = 0; i < rays; i++) {
    const up = ((i + 0.5) / rays) ** 1.5;
    const round = i * 2.399963;
    const side = Math.sqrt(1 - up * up);
    sky(side * Math.cos(round), up, side * Math.sin(round), light);
    for (let c = 0; c < 3; c++) sum[c] += light[c] / rays;
  }
  return sum as unknown as Colour;
}
