import { Mesh } from '../light/mesh';
import { clamp, type Vector } from '../light/vectors';

type Outline = readonly (readonly [radius: number, height: number])[];

/** The point at a fraction of the length of the smooth line through `points`. */
function along(points: readonly (readonly number[])[], share: number): number[] {
  const place = clamp(share) * (points.length - 1);
  const i = Math.min(Math.floor(place), points.length - 2);
  const t = place - i;
  const at = (k: number) => points[clamp(k, 0, points.length - 1)];
  return points[0].map((_, c) => {
    const [a, b, d, e] = [at(i - 1)[c], at(i)[c], at(i + 1)[c], at(i + 2)[c]];
    return 0.5 * (2 * b + (d - a) * t + (2 * a - 5 * b + 4 * d - e) * t * t + (3 * b - a - 3 * d + e) * t * t * t);
  });
}

/** A surface of revolution: an outline rotated around the y axis, like pottery. */
export function turned(outline: Outline, { sides = 96, rows = outline.length * 8, uneven = 0 } = {}): Mesh {
  return new Mesh()
    .cloth(sides, rows, (u, v) => {
      const [radius, height] = along(outline, v);
      const round = u * 2 * Math.PI;
      const wobble = 1 + uneven * Math.sin(round * 3 + height * 40) * Math.sin(round * 2 + 1);
      return [Math.cos(round) * Math.max(radius, 0) * wobble, height, Math.sin(round) * Math.max(radius, 0) * wobble];
    })
    .finish();
}

/** The outline of a bowl or cup with a wall thickness: up the outside, over the rim, down the inside. */
export function walled(outside: Outline, thickness: number): Outline {
  const inside = outside.map(([r, h], i) => [Math.max(r - thickness, 0), i === 0 ? h + thickness * 1.6 : h] as const).reverse();
  return [[0, outside[0][1]], ...outside, ...inside, [0, outside[0][1] + thickness * 1.6]];
}

/** A block with rounded edges, standing on the ground. */
export function block(width: number, height: number, depth: number, round: number, shape: (point: Vector) => Vector = (point) => point): Mesh {
  return new Mesh()
    .cloth(48, 24, (u, v) => {
      const [a, b] = [u * 2 * Math.PI, v * Math.PI];
      const way = [Math.sin(b) * Math.cos(a), Math.cos(b), Math.sin(b) * Math.sin(a)];
      const half = [width / 2 - round, height / 2 - round, depth / 2 - round];
      const [x, y, z] = way.map((d, i) => (Math.abs(d) < 1e-6 ? 0 : Math.sign(d) * half[i]) + d * round);
      return shape([x, y + height / 2, z]);
    })
    .finish();
}

export const ball = (shape: (point: Vector) => Vector = (point) => point, detail = 48): Mesh =>
  new Mesh()
    .cloth(detail * 2, detail, (u, v) => {
      const [a, b] = [u * 2 * Math.PI, v * Math.PI];
      return shape([Math.sin(b) * Math.cos(a), Math.cos(b), Math.sin(b) * Math.sin(a)]);
    })
    .finish();

export const sheet = (corner: Vector, one: Vector, other: Vector, columns = 1, rows = 1, lift: (u: number, v: number) => number = () => 0): Mesh =>
  new Mesh()
    .cloth(columns, rows, (u, v) => [
      corner[0] + one[0] * u + other[0] * v,
      corner[1] + one[1] * u + other[1] * v + lift(u, v),
      corner[2] + one[2] * u + other[2] * v,
    ])
    .finish();
