/*
 * Gives petals their colour and sets blossoms on the buds of a grown twig. `bloom` shapes a few
 * flowers and one set of stamens once, then places them repeatedly with random tilt, turn and
 * size. It draws from the caller's `Random`, so its result depends on what was drawn before.
 */
import { type Colour, hex } from '../light/colours';
import { type Material, plain } from '../light/materials';
import type { Random } from '../light/random';
import type { Scene } from '../light/scene';
import { add, mix, scale, unit } from '../light/vectors';
import { type Bud, petals, stamens } from './plants';

/** The material of petals, which transmit half of the light. `heart` is their colour at the base. */
export function petal(tip: string, heart: string): Material {
  const [a, b] = [hex(heart), hex(tip)];
  return (spot, surface) => {
    // The tip colour is reached at v = 1 / 1.3, about 0.77, and the cap holds it from there to the
    // edge.
    const share = Math.min(spot.v * 1.3, 1);
    const [r, g, blue] = a.map((value, c) => mix(value, b[c], share)) as unknown as Colour;
    surface.r = r * 0.62;
    surface.g = g * 0.62;
    surface.b = blue * 0.62;
    surface.throughR = r * 0.42;
    surface.throughG = g * 0.38;
    surface.throughB = blue * 0.38;
  };
}

export interface Bloom {
  size: number;
  /** The fraction of the buds that get a blossom. */
  share: number;
  tip: string;
  heart: string;
  notch?: number;
  width?: number;
  /** The length of a blossom's stalk. */
  stalk?: number;
}

/** Sets blossoms on buds. */
export function bloom(scene: Scene, buds: readonly Bud[], { size, share, tip, heart, notch, width, stalk = 0 }: Bloom, random: Random) {
  // The last kind, at 0.35, is barely open.
  const kinds = [0.95, 0.85, 0.75, 0.9, 0.35].map((open) => petals({ size, open, notch, width }, random));
  const threads = stamens(size, 16, random);
  const colour = petal(tip, heart);
  const yellow: Material = (spot, surface) => {
    const head = spot.v > 0.2;
    plain(head ? '#e3b04a' : '#e9d3cf')(spot, surface);
  };
  for (const { at, along, thickness } of buds) {
    if (random.next() > share) continue;
    // A blossom follows its twig only loosely and leans towards +z. A longer stalk pulls the
    // direction down, so the flower hangs.
    const up = unit(add(scale(along, 0.3), [random.spread(), random.spread() * 0.8 - stalk * 3, random.spread() + 0.35]));
    const kind = random.pick(kinds);
    // Moving out by the twig's thickness and the stalk keeps the flower's base from sinking into
    // the wood.
    const stand = { at: add(at, scale(up, thickness + stalk)), up, turn: random.next() * 6.28, size: random.between(0.8, 1.1) };
    scene.add(kind, colour, stand);
    // The barely open kind gets no stamens, so a change to the order of `kinds` must keep it at
    // index 4.
    if (kind !== kinds[4]) scene.add(threads, yellow, stand);
  }
}
