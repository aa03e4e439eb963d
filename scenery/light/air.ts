import type { Colour } from './colours';
import type { Air } from './expose';
import { noise3 } from './noise';
import type { Sky, Sun } from './sky';

export interface Mist {
  /** The fraction of light that is lost per unit of distance at the height `level`. */
  thickness: number;
  level?: number;
  /** The height difference over which the density falls to a third. Undefined for a uniform density. */
  depth?: number;
  /** How uneven the mist is: 0 is uniform, 1 consists of separate banks with clear air between them. */
  torn?: number;
  /** The size of the banks of mist. */
  size?: number;
  /** How much more blue light than red light is lost, as with distant mountains in clear air. 0 for equal losses. */
  blue?: number;
  /** The maximum distance at which the mist has an effect. */
  far?: number;
  /** The colour of the mist. By default it results from the sky and the sun. */
  colour?: Colour;
  seed?: number;
}

/** Mist and haze, lit by the sky and, in the direction of the sun, by sunlight. */
export function mist({ thickness, level = 0, depth = Infinity, torn = 0, size = 100, blue = 0, far = 1e5, colour, seed = 0 }: Mist, sky: Sky, sun?: Sun): Air {
  const around = colour ?? skyLight(sky);
  const loss = [1 - 0.45 * blue, 1, 1 + 0.9 * blue];
  // A few steps are enough, because each ray has a random offset.
  const steps = torn > 0 ? 10 : 6;
  return (ray, distance, out, chance) => {
    const way = Math.min(distance, far);
    let sum = 0;
    // The colour of the sky already includes the effect of uniform air.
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

/** Combines several layers of air, one behind the other. */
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

/**
 * The average light of a sky. Directions near the horizon count more, because most of what is visible through mist is
 * there.
 */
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
