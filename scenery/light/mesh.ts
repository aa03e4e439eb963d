import { type BoxTree, growTree } from './boxes';
import type { Ray } from './ray';
import { add, cross, scale, subtract, unit, type Vector } from './vectors';

const stack = new Int32Array(256);

/** A triangle mesh. Add its triangles, then call `finish`. */
export class Mesh {
  /** The coordinates of the vertices, three for each. */
  points: number[] = [];
  /** The texture coordinates of the vertices, two for each. Materials can use them. */
  places: number[] = [];
  triangles: number[] = [];

  normals = new Float32Array(0);
  private tree!: BoxTree;
  /** The first vertex and two edges of each triangle, in the order of the bounding volume tree. */
  private edges = new Float32Array(0);

  /** Adds a vertex and returns its index. */
  corner([x, y, z]: Vector, u = 0, v = 0): number {
    this.points.push(x, y, z);
    this.places.push(u, v);
    return this.points.length / 3 - 1;
  }

  triangle(a: number, b: number, c: number) {
    this.triangles.push(a, b, c);
  }

  /** Adds a grid of `columns` × `rows` quads. `at` returns the point for u and v from 0 to 1. */
  cloth(columns: number, rows: number, at: (u: number, v: number) => Vector): this {
    const start = this.points.length / 3;
    for (let row = 0; row <= rows; row++) {
      for (let column = 0; column <= columns; column++) {
        this.corner(at(column / columns, row / rows), column / columns, row / rows);
      }
    }
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const a = start + row * (columns + 1) + column;
        const below = a + columns + 1;
        this.triangle(a, a + 1, below);
        this.triangle(a + 1, below + 1, below);
      }
    }
    return this;
  }

  /**
   * Adds the triangles of another mesh. `move` transforms its vertices, and `place` changes their texture coordinates.
   */
  include(part: Mesh, move: (point: Vector) => Vector, place: (u: number, v: number) => readonly [number, number] = (u, v) => [u, v]): this {
    const start = this.points.length / 3;
    for (let i = 0; i < part.points.length / 3; i++) {
      const [x, y, z] = part.points.slice(i * 3, i * 3 + 3);
      this.corner(move([x, y, z]), ...place(part.places[i * 2], part.places[i * 2 + 1]));
    }
    for (const corner of part.triangles) this.triangles.push(corner + start);
    return this;
  }

  /** Builds the tree and the normals. With `smooth`, normals are interpolated across the triangles. */
  finish({ smooth = true } = {}): this {
    const { points, triangles } = this;
    const count = triangles.length / 3;
    this.normals = new Float32Array(smooth ? points.length : 0);
    const boxes = new Float32Array(count * 6);
    const edges = new Float32Array(count * 9);
    for (let i = 0; i < count; i++) {
      const a = triangles[i * 3] * 3;
      const b = triangles[i * 3 + 1] * 3;
      const c = triangles[i * 3 + 2] * 3;
      const e = i * 9;
      for (let axis = 0; axis < 3; axis++) {
        const [p, q, r] = [points[a + axis], points[b + axis], points[c + axis]];
        edges[e + axis] = p;
        edges[e + 3 + axis] = q - p;
        edges[e + 6 + axis] = r - p;
        boxes[i * 6 + axis] = p < q ? (p < r ? p : r) : q < r ? q : r;
        boxes[i * 6 + axis + 3] = p > q ? (p > r ? p : r) : q > r ? q : r;
      }
      if (!smooth) continue;
      const nx = edges[e + 4] * edges[e + 8] - edges[e + 5] * edges[e + 7];
      const ny = edges[e + 5] * edges[e + 6] - edges[e + 3] * edges[e + 8];
      const nz = edges[e + 3] * edges[e + 7] - edges[e + 4] * edges[e + 6];
      for (const corner of [a, b, c]) {
        this.normals[corner] += nx;
        this.normals[corner + 1] += ny;
        this.normals[corner + 2] += nz;
      }
    }
    this.tree = growTree(boxes);
    this.edges = new Float32Array(count * 9);
    this.tree.order.forEach((from, to) => this.edges.set(edges.subarray(from * 9, from * 9 + 9), to * 9));
    return this;
  }

  get bounds(): Float32Array {
    return this.tree.bounds.subarray(0, 6);
  }

  /**
   * Finds the nearest triangle that the ray hits, and stores the distance and the triangle in the ray. Returns whether
   * there was one.
   */
  meet(ray: Ray, anything: boolean): boolean {
    const { x, y, z, dx, dy, dz } = ray;
    const ix = 1 / dx;
    const iy = 1 / dy;
    const iz = 1 / dz;
    const { edges } = this;
    const { bounds, first, count, order } = this.tree;
    let far = ray.far;
    let met = -1;
    let depth = 0;
    let node = 0;
    for (;;) {
      const things = count[node];
      if (things > 0) {
        for (let i = first[node], end = i + things; i < end; i++) {
          const e = i * 9;
          const ax = edges[e + 3];
          const ay = edges[e + 4];
          const az = edges[e + 5];
          const bx = edges[e + 6];
          const by = edges[e + 7];
          const bz = edges[e + 8];
          const px = dy * bz - dz * by;
          const py = dz * bx - dx * bz;
          const pz = dx * by - dy * bx;
          const size = ax * px + ay * py + az * pz;
          if (size === 0) continue;
          const inverse = 1 / size;
          const tx = x - edges[e];
          const ty = y - edges[e + 1];
          const tz = z - edges[e + 2];
          const u = (tx * px + ty * py + tz * pz) * inverse;
          if (u < 0 || u > 1) continue;
          const qx = ty * az - tz * ay;
          const qy = tz * ax - tx * az;
          const qz = tx * ay - ty * ax;
          const v = (dx * qx + dy * qy + dz * qz) * inverse;
          if (v < 0 || u + v > 1) continue;
          const t = (bx * qx + by * qy + bz * qz) * inverse;
          if (t <= 0 || t >= far) continue;
          far = t;
          met = i;
          ray.u = u;
          ray.v = v;
          if (anything) return true;
        }
      } else {
        const a = first[node];
        const nearA = enter(bounds, a * 6, x, y, z, ix, iy, iz, far);
        const nearB = enter(bounds, a * 6 + 6, x, y, z, ix, iy, iz, far);
        if (nearA < Infinity || nearB < Infinity) {
          if (nearA <= nearB) {
            if (nearB < Infinity) stack[depth++] = a + 1;
            node = a;
          } else {
            if (nearA < Infinity) stack[depth++] = a;
            node = a + 1;
          }
          continue;
        }
      }
      if (depth === 0) break;
      node = stack[--depth];
    }
    if (met < 0) return false;
    ray.far = far;
    ray.triangle = order[met];
    return true;
  }
}

/** The distance at which a ray enters a box, or Infinity if it misses the box or ends before it. */
export function enter(
  bounds: Float32Array, at: number, x: number, y: number, z: number, ix: number, iy: number, iz: number, far: number,
): number {
  const x0 = (bounds[at] - x) * ix;
  const x1 = (bounds[at + 3] - x) * ix;
  const y0 = (bounds[at + 1] - y) * iy;
  const y1 = (bounds[at + 4] - y) * iy;
  const z0 = (bounds[at + 2] - z) * iz;
  const z1 = (bounds[at + 5] - z) * iz;
  let near = x0 < x1 ? x0 : x1;
  let end = x0 < x1 ? x1 : x0;
  const ny = y0 < y1 ? y0 : y1;
  const ey = y0 < y1 ? y1 : y0;
  const nz = z0 < z1 ? z0 : z1;
  const ez = z0 < z1 ? z1 : z0;
  if (ny > near) near = ny;
  if (nz > near) near = nz;
  if (ey < end) end = ey;
  if (ez < end) end = ez;
  return end >= near && end > 0 && near < far ? near : Infinity;
}

/** Adds a tube along `path`. `radius` returns its thickness for a fraction of its length. */
export function tube(mesh: Mesh, path: readonly Vector[], radius: (share: number) => number, sides = 6): Mesh {
  const start = mesh.points.length / 3;
  let side: Vector = [0, 0, 0];
  path.forEach((point, i) => {
    const along = unit(subtract(path[Math.min(i + 1, path.length - 1)], path[Math.max(i - 1, 0)]));
    const guess: Vector = i > 0 ? side : Math.abs(along[1]) > 0.9 ? [1, 0, 0] : [0, 1, 0];
    const other = unit(cross(along, guess));
    side = cross(other, along);
    const share = i / (path.length - 1);
    const r = radius(share);
    for (let k = 0; k <= sides; k++) {
      const angle = (k / sides) * 2 * Math.PI;
      const out = add(scale(side, Math.cos(angle) * r), scale(other, Math.sin(angle) * r));
      mesh.corner(add(point, out), k / sides, share);
    }
  });
  for (let i = 0; i + 1 < path.length; i++) {
    for (let k = 0; k < sides; k++) {
      const a = start + i * (sides + 1) + k;
      const next = a + sides + 1;
      mesh.triangle(a, a + 1, next);
      mesh.triangle(a + 1, next + 1, next);
    }
  }
  return mesh;
}
