import { hex } from '../light/colours';
import type { Material } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import type { Random } from '../light/random';
import type { Scene } from '../light/scene';
import { across, add, mix, scale, turn, unit, type Vector } from '../light/vectors';

export interface Blade {
  length: number;
  width: number;
  /** The position of the leaf's maximum width, as a fraction of its length. */
  belly?: number;
  /** By how much the leaf bends from its base to its tip, in radians. */
  bend?: number;
  /** The depth of the fold along the middle of the leaf, as a fraction of its width. */
  fold?: number;
  twist?: number;
  rows?: number;
}

/** A long leaf that grows from the origin and bends towards +z. `v` runs from its base to its tip. */
export function blade({ length, width, belly = 0.35, bend = 0.5, fold = 0.15, twist = 0, rows = 8 }: Blade, mesh = new Mesh()): Mesh {
  const spine: Vector[] = [[0, 0, 0]];
  for (let i = 1; i <= rows; i++) {
    const lean = bend * ((i - 0.5) / rows) ** 1.4;
    spine.push(add(spine[i - 1], [0, (Math.cos(lean) * length) / rows, (Math.sin(lean) * length) / rows]));
  }
  return mesh.cloth(2, rows, (u, v) => {
    const place = spine[Math.round(v * rows)];
    const wide = width * (v < belly ? 0.35 + 0.65 * Math.sin((v / belly) * 1.57) : Math.cos(((v - belly) / (1 - belly)) * 1.5) ** 0.8);
    const side = (u - 0.5) * wide;
    const angle = twist * v;
    return add(place, [side * Math.cos(angle), 0, side * Math.sin(angle) + Math.abs(u - 0.5) * 2 * fold * width]);
  });
}

/** A flat leaf around the origin. `outline` returns its radius for each direction, `lift` its height there. */
export function disc(outline: (round: number) => number, lift: (share: number, round: number) => number, sides = 96, rings = 8): Mesh {
  return new Mesh().cloth(sides, rings, (u, v) => {
    const round = u * 2 * Math.PI;
    const reach = outline(round) * v;
    return [Math.cos(round) * reach, lift(v, round), Math.sin(round) * reach];
  });
}

export interface Bud {
  at: Vector;
  along: Vector;
  thickness: number;
  /** The number of forks between this bud and the trunk. */
  order: number;
}

export interface Growth {
  from: Vector;
  along: Vector;
  length: number;
  thickness: number;
  /** The number of levels of branches. */
  orders: number;
  /** The number of side shoots per branch. */
  shoots: number;
  /** How crooked the branches are. */
  crooked?: number;
  /** How branches bend: upwards above 0, downwards below 0. */
  rise?: number;
  /** The angle between a branch and its shoot. */
  spread?: number;
  /** The length of a shoot relative to its branch. */
  shorter?: number;
  /** How close shoots stay to the plane perpendicular to z, as on a trained tree. */
  flat?: number;
  sides?: number;
}

/** Adds branches to `mesh` and returns the positions for leaves and blossoms. */
export function grow(mesh: Mesh, growth: Growth, random: Random, order = 0): Bud[] {
  const { from, length, thickness, orders, shoots, crooked = 0.25, rise = 0.1, spread = 0.8, shorter = 0.6, flat = 0, sides = 7 } = growth;
  const steps = Math.max(5, Math.round(11 - order * 2));
  const path: Vector[] = [from];
  const ways: Vector[] = [unit(growth.along)];
  for (let i = 1; i <= steps; i++) {
    const wander: Vector = [random.spread() * crooked, random.spread() * crooked + rise * 0.3, random.spread() * crooked * (1 - flat)];
    const way = unit(add(ways[i - 1], wander));
    ways.push(way);
    path.push(add(path[i - 1], scale(way, length / steps)));
  }
  const thick = (share: number) => thickness * (1 - 0.62 * share) * (order === orders ? 1 - 0.5 * share : 1);
  tube(mesh, path, thick, order > 1 ? Math.max(4, sides - 2) : sides);

  const buds: Bud[] = path.slice(1).map((at, i) => ({ at, along: ways[i + 1], thickness: thick((i + 1) / steps), order }));
  if (order === orders) return buds;
  const all = order === 0 ? [] : buds.slice(Math.floor(steps / 2));
  for (let i = 0; i < shoots; i++) {
    const share = i === 0 ? 1 : random.between(0.25, 0.95);
    const index = Math.round(share * steps);
    const [side, other] = across(ways[index]);
    const round = random.next() * 2 * Math.PI;
    const axis = unit(add(scale(side, Math.cos(round)), scale(other, Math.sin(round))));
    const turned = turn(ways[index], axis, i === 0 ? spread * 0.3 : spread * random.between(0.7, 1.3));
    const along: Vector = [turned[0], turned[1], turned[2] * (1 - flat)];
    all.push(
      ...grow(mesh, {
        ...growth,
        from: path[index],
        along,
        length: length * shorter * random.between(0.7, 1.2) * mix(1.15, 0.75, share),
        thickness: thick(share) * (i === 0 ? 0.9 : 0.62),
      }, random, order + 1),
    );
  }
  return all;
}

export interface Blossom {
  petals?: number;
  size: number;
  /** How far the blossom is open: 0 is a bud, 1 fully open. */
  open?: number;
  /** The depth of the notch at the tip of a petal. */
  notch?: number;
  width?: number;
}

/** Petals around the y axis. `v` runs outwards. */
export function petals({ petals: count = 5, size, open = 0.85, notch = 0.12, width = 0.95 }: Blossom, random: Random): Mesh {
  const mesh = new Mesh();
  for (let i = 0; i < count; i++) {
    const round = ((i + random.between(-0.08, 0.08)) / count) * 2 * Math.PI;
    const tilt = open * 1.35 + random.between(-0.12, 0.12);
    const cup = random.between(0.25, 0.45);
    mesh.cloth(8, 9, (u, v) => {
      const side = (u - 0.5) * 2;
      // The petal is narrow at its base and round at its end.
      const full = v < 0.62 ? 0.16 + 0.84 * Math.sin((v / 0.62) * 1.57) : Math.sqrt(1 - ((v - 0.62) / 0.4) ** 2);
      const wide = width * size * 0.46 * full;
      const long = size * v * (1 - notch * (1 - Math.abs(side)) * v ** 6);
      const lean = tilt * (0.55 + 0.45 * v) - cup * v * v;
      const x = side * wide;
      const out = Math.sin(lean) * long;
      const up = Math.cos(lean) * long + (side * side * wide * cup) / 1.4 + size * 0.02 * (i % 2);
      return [x * Math.cos(round) + out * Math.sin(round), up, out * Math.cos(round) - x * Math.sin(round)];
    });
  }
  return mesh.finish();
}

/** The stamens of a blossom. `v` is 1 at their tips. */
export function stamens(size: number, count: number, random: Random): Mesh {
  const mesh = new Mesh();
  for (let i = 0; i < count; i++) {
    const round = random.next() * 2 * Math.PI;
    const lean = random.between(0.1, 0.75);
    const long = size * random.between(0.4, 0.62);
    const way: Vector = [Math.sin(lean) * Math.cos(round), Math.cos(lean), Math.sin(lean) * Math.sin(round)];
    tube(mesh, [[0, 0, 0], scale(way, long * 0.6), scale(way, long * 0.94)], () => size * 0.008, 4);
    tube(mesh, [scale(way, long * 0.93), scale(way, long * 0.97), scale(way, long * 1.03)], (share) => size * (share === 0.5 ? 0.035 : 0.012), 5);
  }
  return mesh.finish();
}

/** A square patch of grass as a single mesh, to be placed repeatedly. */
export function turf(blades: number, side: number, [low, high]: readonly [number, number], width: number, random: Random): Mesh {
  const mesh = new Mesh();
  for (let i = 0; i < blades; i++) {
    const one = blade({
      length: random.between(low, high), width: width * random.between(0.7, 1.2), bend: random.between(0.2, 1.5), belly: 0.2, twist: random.spread() * 0.6, rows: 6,
    });
    const [c, s] = [Math.cos(i * 2.4), Math.sin(i * 2.4)];
    const [x, z] = [random.between(-side, side) / 2, random.between(-side, side) / 2];
    const shade = random.next();
    mesh.include(one, ([px, py, pz]) => [x + px * c + pz * s, py, z - px * s + pz * c], (_u, v) => [shade, v]);
  }
  return mesh.finish();
}

/** Covers a field in front of the viewer with patches of grass. */
export function lawn(scene: Scene, kinds: readonly Mesh[], material: Material, side: number, { near, far, wide }: { near: number; far: number; wide: number }, random: Random, ground: (x: number, z: number) => number = () => 0) {
  for (let z = -near; z > -far; z -= side) {
    const half = wide * Math.max(-z, side * 2);
    for (let x = -half; x < half; x += side) {
      scene.add(random.pick(kinds), material, { at: [x, ground(x, z), z], turn: Math.floor(random.next() * 4) * 1.5708 });
    }
  }
}

/** The material of grass. `u` is a random number for each blade, `v` runs to its tip. */
export function grass(dark: string, light: string, through = 0.6): Material {
  const [a, b] = [hex(dark), hex(light)];
  return (spot, surface) => {
    const share = 0.25 + 0.35 * spot.v + 0.4 * spot.u;
    const shade = 0.45 + 0.55 * spot.v;
    surface.r = mix(a[0], b[0], share) * shade;
    surface.g = mix(a[1], b[1], share) * shade;
    surface.b = mix(a[2], b[2], share) * shade;
    surface.throughR = surface.r * through * 1.2;
    surface.throughG = surface.g * through * 1.1;
    surface.throughB = surface.b * through * 0.6;
    surface.shine = 0.03;
    surface.roughness = 0.45;
  };
}
