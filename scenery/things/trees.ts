/** Whole trees for woods, seen from a distance. */
import type { Material } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import type { Random } from '../light/random';
import type { Scene } from '../light/scene';
import { add, mix, scale, type Vector } from '../light/vectors';
import type { Ground } from './land';
import { disc, grow } from './plants';

/** A fir, 1 high, with tiers of hanging branches. `v` is 0 on the trunk. */
export function fir(random: Random, { wide = 0.17, tiers = 34, foot = 0.08 } = {}): Mesh {
  const mesh = new Mesh();
  tube(mesh, [[0, -0.05, 0], [0, 0.5, 0], [0, 1, 0]], (share) => 0.014 * (1.05 - share), 5);
  // `places` holds pairs of u and v, and this sets v to 0 for all corners so far. It must run
  // before the boughs are added, as it would overwrite their 1.
  for (let i = 0; i < mesh.places.length; i += 2) mesh.places[i + 1] = 0;
  for (let tier = 0; tier < tiers; tier++) {
    // The power below 1 puts the tiers closer together towards the top.
    const up = mix(foot, 0.99, (tier / tiers) ** 0.75) + random.spread() * 0.006;
    const boughs = 7;
    for (let i = 0; i < boughs; i++) {
      const round = (i + tier * 0.37 + random.next() * 0.6) * (6.283 / boughs);
      const reach = wide * (1.04 - up) ** 0.8 * random.between(0.5, 1.2);
      const out: Vector = [Math.cos(round), 0, Math.sin(round)];
      const side: Vector = [-out[2], 0, out[0]];
      // A bough droops ever more steeply: at its end it is 0.6 of its reach below its start.
      const at = (share: number): Vector => add([0, up + 0.02 - reach * (0.25 * share + 0.35 * share * share), 0], scale(out, reach * share));
      for (let k = 0; k < 5; k++) {
        const share = 0.15 + k * 0.2;
        const long = reach * 0.42 * (1.15 - share) + 0.006;
        // Hides the option `foot` inside this loop; here it is the point where a pair of twigs
        // starts.
        const foot = at(share);
        for (const way of [-1, 1]) {
          const tip = add(add(foot, scale(side, way * long)), add(scale(out, long * 0.7), [0, -long * random.between(0.2, 0.7), 0]));
          // The base of the twig overlaps its neighbours along the bough. The last one would end
          // at 1.11, hence the limit of 1.
          mesh.triangle(mesh.corner(at(share - 0.15), 0, 1), mesh.corner(at(Math.min(share + 0.16, 1)), 0, 1), mesh.corner(tip, 1, 1));
        }
      }
    }
  }
  return mesh.finish({ smooth: false });
}

/** A round tree in leaf, about 1 high; `v` is 0 on the wood. */
export function leafy(random: Random, { leaves = 5, size = 0.05, spread = 0.75 } = {}): Mesh {
  const mesh = new Mesh();
  // `grow` returns no buds for the trunk itself, so leaves sit on the branches only.
  const buds = grow(mesh, { from: [0, -0.03, 0], along: [0, 1, 0], length: 0.36, thickness: 0.03, orders: 4, shoots: 4, crooked: 0.2, rise: 0.25, spread, shorter: 0.68, sides: 5 }, random);
  for (let i = 0; i < mesh.places.length; i += 2) mesh.places[i + 1] = 0;
  // Reaches 1 towards +x but only 0.4 the other way, which gives the leaf a tip.
  const leaf = disc((round) => 0.7 + 0.3 * Math.cos(round), () => 0, 6, 1);
  for (const { at } of buds) {
    for (let k = 0; k < leaves; k++) {
      const place = add(at, [random.spread() * 0.03, random.spread() * 0.03, random.spread() * 0.03]);
      const [a, b] = [random.next() * 6.28, random.spread() * 0.9];
      const big = size * random.between(0.5, 1) * 0.5;
      const shade = random.next();
      // Turns the leaf by `a` around y and tilts it by `b`. One `shade` for all its corners keeps
      // u constant across the leaf.
      mesh.include(leaf, ([x, , z]) => add(place, [(x * Math.cos(a) - z * Math.sin(a)) * big, x * Math.sin(b) * big + z * 0.4 * big, (x * Math.sin(a) + z * Math.cos(a)) * big]), () => [shade, 1]);
    }
  }
  return mesh.finish({ smooth: false });
}

export interface Wood {
  from: Vector;
  near: number;
  far: number;
  /** The horizontal angle that the trees fill, in degrees. */
  angle: number;
  /**
   * The number of attempts: positions that `where` refuses aren't replaced, so fewer trees may
   * appear.
   */
  count: number;
  size: readonly [low: number, high: number];
  bearing?: number;
  /** Whether a tree can grow at a position. By default trees grow everywhere. */
  where?: (x: number, z: number) => boolean;
}

/** Distributes trees over the terrain in front of the viewer, with a uniform density. */
export function plant(scene: Scene, kinds: readonly Mesh[], material: Material, ground: Ground, wood: Wood, random: Random) {
  const { from, near, far, angle, count, size, bearing = 0, where = () => true } = wood;
  for (let i = 0; i < count; i++) {
    // The root makes the density even by area. From 10 to 50, a random 0.5 gives 36, not 30,
    // because the outer rings are larger.
    const away = Math.sqrt(mix(near * near, far * far, random.next()));
    const round = ((bearing + random.between(-0.5, 0.5) * angle) * Math.PI) / 180;
    // A bearing of 0 points towards -z, and 90 towards +x.
    const [x, z] = [from[0] + Math.sin(round) * away, from[2] - Math.cos(round) * away];
    // A refused position skips the random draws below, so changing `where` also changes the trees
    // that follow.
    if (!where(x, z)) continue;
    scene.add(random.pick(kinds), material, {
      at: [x, ground(x, z), z], size: random.between(...size), turn: random.next() * 6.28, up: [random.spread() * 0.03, 1, random.spread() * 0.03],
    });
  }
}
