/** Leaves, ears and stems of familiar plants. */
import { hex } from '../light/colours';
import { type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { add, scale, smooth, unit, type Vector } from '../light/vectors';
import { petal } from './blossoms';
import { blade, disc, petals, stamens } from './plants';

/** The outline of a maple leaf: five lobes with teeth. */
function mapleOutline(round: number): number {
  // The stalk of the leaf is at the back.
  const angle = Math.atan2(Math.sin(round), Math.cos(round));
  const lobes: [number, number, number][] = [[0, 1, 0.2], [0.85, 0.9, 0.19], [-0.85, 0.9, 0.19], [1.75, 0.68, 0.18], [-1.75, 0.68, 0.18], [2.55, 0.42, 0.16], [-2.55, 0.42, 0.16]];
  // The smallest radius, which fills the gaps between the lobes.
  let reach = 0.22;
  for (const [at, long, wide] of lobes) {
    const off = Math.abs(angle - at);
    // Each lobe holds its angle, length and width. Taking the maximum instead of a sum keeps the
    // lobes separate. The middle one reaches 1 + 0.12 at its tip and has run out at an offset of
    // 0.2 × 1.7 = 0.34, where 0.22 takes over again.
    reach = Math.max(reach, long * Math.max(0, 1 - (off / wide / 1.7) ** 0.85) + 0.12);
  }
  // 46 is a whole number, so the teeth meet without a jump where the angle wraps at the stalk.
  return reach * (1 + 0.035 * Math.sin(angle * 46));
}

export const mapleLeaf = (random: Random) => {
  const [a, b, c] = [random.between(0.05, 0.2), random.next() * 6, random.between(0.03, 0.1)];
  return disc(mapleOutline, (share, round) => a * share * share * Math.sin(round * 2 + b) + c * share * Math.cos(round * 5), 260, 8).finish();
};

/** An autumn leaf with veins from the centre outwards. */
export function autumn(colour: string, through: string): Material {
  const [a, b] = [hex(colour), hex(through)];
  return (spot, surface) => {
    const round = spot.u * 2 * Math.PI;
    // Multiplying by v turns the angle from a vein into something like a distance, so veins keep
    // their width instead of narrowing to nothing at the centre.
    const vein = smooth(0.05, 0.0, Math.abs(Math.sin(round * 3.6)) * spot.v) * 0.35;
    const blot = 1 + 0.45 * noise2(spot.ownX * 3 + spot.thing * 7.3, spot.ownZ * 3);
    // The number of the thing serves as a fixed random source: each leaf keeps one brightness
    // between 0.75 and 1.25. Green varies separately below, which moves leaves between redder and
    // yellower.
    const light = (blot - vein) * (0.75 + 0.5 * Math.abs(Math.sin(spot.thing * 12.9898)));
    surface.r = a[0] * light;
    surface.g = a[1] * light * (0.7 + 0.6 * Math.abs(Math.sin(spot.thing * 4.1)));
    surface.b = a[2] * light;
    surface.throughR = b[0] * light;
    surface.throughG = b[1] * light;
    surface.throughB = b[2] * light;
    surface.shine = 0.035;
    surface.roughness = 0.4;
  };
}

export const lotusLeaf = (random: Random) => {
  const [a, b] = [random.next() * 6, random.between(0.1, 0.22)];
  // The exponential cuts a narrow slit at half a turn: the radius falls to about 0.1 there and is
  // almost whole again 0.07 radians away. All waves have whole numbers per turn, so the rim
  // closes.
  return disc((round) => 1 - 0.9 * Math.exp(-(((round - Math.PI) / 0.035) ** 2)) + 0.03 * Math.sin(round * 7 + a), (share, round) =>
    b * share * share + 0.06 * share ** 3 * Math.sin(round * 5 + a) + 0.04 * share * share * Math.sin(round * 11 + a), 160, 14).finish();
};

export const lotusGreen: Material = (spot, surface) => {
  // There are 11 ribs per turn. The added 0.3 keeps them apart near v = 0, where they would
  // otherwise merge into one patch.
  const rib = smooth(0.09, 0, Math.abs(Math.sin(spot.u * Math.PI * 11)) * (0.3 + spot.v));
  const light = 0.8 + 0.35 * rib + 0.2 * noise2(spot.ownX * 4, spot.ownZ * 4);
  surface.r = 0.075 * light;
  surface.g = 0.17 * light;
  surface.b = 0.07 * light;
  surface.throughR = 0.1 * light;
  surface.throughG = 0.22 * light;
  surface.throughB = 0.03;
  surface.shine = 0.03;
  surface.roughness = 0.5;
  spot.nx += rib * 0.1;
  straighten(spot);
};

/** A lotus: rings of pointed petals around a yellow centre. */
export function lotus(scene: Scene, at: Vector, size: number, open: number, random: Random) {
  const pink = petal('#f2a3b8', '#fff3ef');
  // The rings run from the outside in, with the number of petals, the share of `open` and the
  // share of `size`. The innermost opens only 0.3 as far as the outermost, so the heart stays
  // nearly closed.
  for (const [count, share, big] of [[7, 1, 1], [7, 0.78, 0.95], [6, 0.52, 0.85], [5, 0.3, 0.72]]) {
    scene.add(petals({ petals: count, size: size * big, open: open * share, notch: -0.12, width: 0.62 }, random), pink, { at, turn: random.next() * 6 });
  }
  scene.add(stamens(size * 0.55, 60, random), plain('#e8bb3c'), { at });
  const stalk = new Mesh();
  // The stalk is built in the coordinates of the scene and therefore added without `at`, unlike
  // the petals. It starts at height -0.5 whatever the height of the flower.
  tube(stalk, [[at[0], -0.5, at[2]], [at[0] + 0.02, at[1] * 0.5, at[2]], at], () => 0.008, 8);
  scene.add(stalk.finish(), plain('#55722f'));
}

/** A bamboo stem with its joints, from the ground upwards. */
export function culm(random: Random): Mesh {
  const mesh = new Mesh();
  const lean = random.spread() * 0.3;
  let height = 0;
  while (height < 11) {
    const joint = random.between(0.26, 0.4);
    // The square keeps the stem upright at the ground and moves the lean to the top. As it takes
    // the total height, each joint starts exactly where the last one ended.
    const at = (y: number): Vector => [lean * (y / 11) ** 2 * 3, y, 0];
    const thick = 0.045 * (1 - height / 22);
    // The points crowd together at both ends so that the thicker rim stays short: on a joint of
    // 0.3, the first two are 0.009 apart.
    tube(mesh, [0, 0.03, 0.06, 0.5, 0.94, 0.97, 1].map((share) => at(height + share * joint)), (share) =>
      thick * (share < 0.01 || share > 0.99 ? 1.1 : share < 0.2 || share > 0.8 ? 1.0 : 0.97), 12);
    height += joint;
  }
  return mesh.finish();
}

/** A twig with hanging leaves. */
export function spray(random: Random, length: number, leaves: number): Mesh {
  const twig = new Mesh();
  // The twig rises and then droops: for a length of 1 it is at 0.093 at the third point and at
  // -0.017 at the last.
  const path: Vector[] = Array.from({ length: 6 }, (_, i) => [i * length * 0.18, i * length * 0.08 - (i * i * length) / 60, 0]);
  tube(twig, path, (share) => 0.003 * (1.2 - share), 4);
  for (let i = 0; i < leaves; i++) {
    const one = blade({ length: random.between(0.1, 0.17), width: random.between(0.012, 0.02), bend: random.between(0.2, 0.8), belly: 0.25, rows: 5 });
    const way = unit([random.between(0.2, 1), random.between(-0.9, 0.25), random.spread() * 0.8]);
    const side = unit([way[2], 0.1, -way[0]]);
    // The cross product completes the leaf's own axes: its x goes to `side`, its y along `way` and
    // its z to `other`.
    const other: Vector = [way[1] * side[2] - way[2] * side[1], way[2] * side[0] - way[0] * side[2], way[0] * side[1] - way[1] * side[0]];
    const from = path[1 + Math.floor(random.next() * 5)];
    twig.include(one, ([x, y, z]) => add(from, add(scale(side, x), add(scale(way, y), scale(other, z)))), (u, v) => [u, 0.5 + v / 2]);
  }
  return twig.finish();
}

export const leafGreen = plain('#5f7f34', { through: '#7f9f36', variety: 0.3, shine: 0.035, roughness: 0.35 });

/** An ear of wheat on its stalk, with long beards. */
export function ear(random: Random): Mesh {
  const mesh = new Mesh();
  const bend = random.between(0.1, 0.5);
  // The fourth power leaves the lower stalk straight: halfway up, only 1/16 of the bend has set
  // in.
  const spine = (t: number): Vector => [0, t * 0.8, bend * t ** 4 * 0.35];
  tube(mesh, Array.from({ length: 8 }, (_, i) => spine(i / 7)), () => 0.0018, 5);
  for (let i = 0; i < 26; i++) {
    const t = 0.88 + (i / 26) * 0.12;
    const foot = spine(t);
    // Steps of 2.6 radians wind the grains around the stalk, so that neighbours do not stand above
    // each other.
    const round = i * 2.6;
    const way = unit([Math.cos(round) * 0.45, 1, Math.sin(round) * 0.45 + bend]);
    tube(mesh, [foot, add(foot, scale(way, 0.005)), add(foot, scale(way, 0.012))], (share) => 0.0032 * Math.sin(0.4 + share * 2.5), 5);
    // The beard starts at 0.01, inside the grain that ends at 0.012, which leaves no gap between
    // them.
    tube(mesh, [add(foot, scale(way, 0.01)), add(foot, scale(way, 0.05)), add(foot, add(scale(way, 0.1), [0, -0.004, 0]))], (share) => 0.0005 * (1.2 - share), 3);
  }
  return mesh.finish();
}
