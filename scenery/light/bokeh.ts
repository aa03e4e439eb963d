/** Distant lights as an open lens shows them: round spots with a brighter edge. */
import type { Colour } from './colours';
import type { Sky } from './sky';
import { smooth, type Vector } from './vectors';

export interface Spotlight {
  direction: Vector;
  /** The radius of the spot, in radians. */
  radius: number;
  colour: Colour;
}

export function spots(sky: Sky, lights: readonly Spotlight[]): Sky {
  const numbers = Float64Array.from(lights.flatMap(({ direction, radius, colour }) => [...direction, radius * radius, ...colour]));
  return (dx, dy, dz, out) => {
    sky(dx, dy, dz, out);
    for (let i = 0; i < numbers.length; i += 7) {
      const away = 2 - 2 * (dx * numbers[i] + dy * numbers[i + 1] + dz * numbers[i + 2]);
      const share = away / numbers[i + 3];
      if (share >= 1) continue;
      const light = smooth(1, 0.9, share) * (0.75 + 0.35 * share * share);
      out[0] += numbers[i + 4] * light;
      out[1] += numbers[i + 5] * light;
      out[2] += numbers[i + 6] * light;
    }
  };
}
