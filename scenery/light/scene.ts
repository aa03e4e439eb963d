/*
 * Places meshes in a common world and finds what a ray hits there. Objects are collected first,
 * then `finish` packs their matrices and builds a tree of bounding boxes, which `meet` needs;
 * objects added later require another `finish`. `meet` moves the ray into the coordinates of each
 * candidate mesh and records the hit in the ray itself, from which `describe` then derives
 * position, texture coordinates and normals. The search works in module-level buffers that all
 * scenes share, so one search must end before another begins.
 */
import { type BoxTree, growTree } from './boxes';
import type { Material } from './materials';
import { enter, type Mesh } from './mesh';
import { Ray } from './ray';
import { cross, scale, unit, type Vector } from './vectors';

/**
 * The position of a mesh in the scene: point, scale, upward direction, and rotation around that direction in radians.
 */
export interface Stand {
  at?: Vector;
  /**
   * The same factor for all axes. It can't be 0, because the inverse matrix contains 1 / size.
   */
  size?: number;
  up?: Vector;
  turn?: number;
}

/**
 * Nodes that `meet` has postponed. Each level of the tree adds at most one, so 128 entries suffice
 * for a tree of up to 128 levels; writes beyond the end would be lost silently.
 */
const stack = new Int32Array(128);
const inner = new Ray();

/** Objects, each a mesh with a material. Several objects can share a mesh. */
export class Scene {
  readonly meshes: Mesh[] = [];
  /**
   * Parallel to `meshes`: the `thing` of a ray is an index into both.
   */
  readonly materials: Material[] = [];
  /** Twelve numbers per object: the matrix to world coordinates and its inverse. */
  private outward: number[] = [];
  /**
   * The three axes divided by the size, then the position, which is subtracted before the axes are
   * applied. With size 2, a point 6 units from `at` along an axis is 3 units from the origin of
   * the mesh.
   */
  private inward: number[] = [];
  private tree!: BoxTree;
  private into = new Float64Array(0);
  private out = new Float64Array(0);

  add(mesh: Mesh, material: Material, { at = [0, 0, 0], size = 1, up = [0, 1, 0], turn = 0 }: Stand = {}): this {
    const y = unit(up);
    // The helper axis must not be nearly parallel to y, or the cross product would shrink towards
    // 0. For the default direction, `guess` is the x axis and `side` the z axis, so a mesh without
    // a turn keeps its orientation.
    const guess = unit(cross(y, Math.abs(y[2]) > 0.9 ? [1, 0, 0] : [0, 0, 1]));
    const side = cross(guess, y);
    const [c, s] = [Math.cos(turn), Math.sin(turn)];
    const x: Vector = [0, 1, 2].map((i) => guess[i] * c + side[i] * s) as unknown as Vector;
    const z = cross(x, y);
    this.meshes.push(mesh);
    this.materials.push(material);
    this.outward.push(...scale(x, size), ...scale(y, size), ...scale(z, size), ...at);
    this.inward.push(...scale(x, 1 / size), ...scale(y, 1 / size), ...scale(z, 1 / size), ...at);
    return this;
  }

  finish(): this {
    const count = this.meshes.length;
    this.into = Float64Array.from(this.inward);
    this.out = Float64Array.from(this.outward);
    const boxes = new Float32Array(count * 6);
    for (let thing = 0; thing < count; thing++) this.measure(thing, boxes.subarray(thing * 6, thing * 6 + 6));
    this.tree = growTree(boxes, 1);
    return this;
  }

  /** Calculates the bounding box of an object. For small meshes it is exact, because most rays miss them. */
  private measure(thing: number, box: Float32Array) {
    const { bounds, points } = this.meshes[thing];
    const o = thing * 12;
    const isSmall = points.length < 9000;
    // The bits of the corner's number choose between the low and high bounds: corner 5 (binary
    // 101) has high x, low y and high z. A box around these turned corners can be larger than
    // necessary, but still encloses the mesh.
    const corners = isSmall ? points : Array.from({ length: 24 }, (_, i) => bounds[(i % 3) + ((i / 3) >> (i % 3) & 1) * 3]);
    // The box starts inside out, so that the first point sets both limits.
    box.fill(Infinity, 0, 3).fill(-Infinity, 3);
    for (let i = 0; i < corners.length; i += 3) {
      for (let axis = 0; axis < 3; axis++) {
        const at = this.out[o + 9 + axis] + this.out[o + axis] * corners[i] + this.out[o + 3 + axis] * corners[i + 1] + this.out[o + 6 + axis] * corners[i + 2];
        if (at < box[axis]) box[axis] = at;
        if (at > box[axis + 3]) box[axis + 3] = at;
      }
    }
  }

  /** Finds the nearest object that the ray hits; with `anything`, any object, which is faster for shadows. */
  meet(ray: Ray, anything = false): boolean {
    const { x, y, z, dx, dy, dz } = ray;
    const ix = 1 / dx;
    const iy = 1 / dy;
    const iz = 1 / dz;
    const { bounds, first, count, order } = this.tree;
    const { into, meshes } = this;
    let met = false;
    let depth = 0;
    let node = 0;
    for (;;) {
      // A leaf holds a range of `order`. In other nodes, `first` is the first of two children that
      // are stored side by side.
      if (count[node] > 0) {
        for (let i = first[node], end = i + count[node]; i < end; i++) {
          const thing = order[i];
          const m = thing * 12;
          const px = x - into[m + 9];
          const py = y - into[m + 10];
          const pz = z - into[m + 11];
          inner.x = into[m] * px + into[m + 1] * py + into[m + 2] * pz;
          inner.y = into[m + 3] * px + into[m + 4] * py + into[m + 5] * pz;
          inner.z = into[m + 6] * px + into[m + 7] * py + into[m + 8] * pz;
          // The direction is deliberately not normalised again. With size 2 both the distance and
          // the direction are halved, so `far` means the same in the mesh and in the world and can
          // be copied unchanged.
          inner.dx = into[m] * dx + into[m + 1] * dy + into[m + 2] * dz;
          inner.dy = into[m + 3] * dx + into[m + 4] * dy + into[m + 5] * dz;
          inner.dz = into[m + 6] * dx + into[m + 7] * dy + into[m + 8] * dz;
          inner.far = ray.far;
          if (meshes[thing].meet(inner, anything)) {
            // Here the ray keeps its old values, so it can't be passed to `describe`.
            if (anything) return true;
            met = true;
            ray.far = inner.far;
            ray.thing = thing;
            ray.triangle = inner.triangle;
            ray.u = inner.u;
            ray.v = inner.v;
          }
        }
      } else {
        const a = first[node];
        const nearA = enter(bounds, a * 6, x, y, z, ix, iy, iz, ray.far);
        const nearB = enter(bounds, a * 6 + 6, x, y, z, ix, iy, iz, ray.far);
        if (nearA < Infinity || nearB < Infinity) {
          // The nearer child goes first, since a hit in it shortens `far` and can rule out much of
          // the other. A postponed node isn't tested again itself, but its children are tested
          // against the shortened ray.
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
      if (depth === 0) return met;
      node = stack[--depth];
    }
  }

  /** Fills `spot` with the properties of the hit point, for the material. */
  describe(ray: Ray, spot: Spot) {
    // Requires a ray for which `meet` found the nearest hit; a `thing` of -1 has no mesh and would
    // throw.
    const { thing, triangle, u, v, far, dx, dy, dz } = ray;
    const { triangles, points, places, normals } = this.meshes[thing];
    const a = triangles[triangle * 3];
    const b = triangles[triangle * 3 + 1];
    const c = triangles[triangle * 3 + 2];
    // The weight of corner a; u belongs to b and v to c.
    const w = 1 - u - v;
    spot.thing = thing;
    spot.distance = far;
    spot.x = ray.x + dx * far;
    spot.y = ray.y + dy * far;
    spot.z = ray.z + dz * far;
    spot.ownX = points[a * 3] * w + points[b * 3] * u + points[c * 3] * v;
    spot.ownY = points[a * 3 + 1] * w + points[b * 3 + 1] * u + points[c * 3 + 1] * v;
    spot.ownZ = points[a * 3 + 2] * w + points[b * 3 + 2] * u + points[c * 3 + 2] * v;
    spot.u = places[a * 2] * w + places[b * 2] * u + places[c * 2] * v;
    spot.v = places[a * 2 + 1] * w + places[b * 2 + 1] * u + places[c * 2 + 1] * v;

    const ex = points[b * 3] - points[a * 3];
    const ey = points[b * 3 + 1] - points[a * 3 + 1];
    const ez = points[b * 3 + 2] - points[a * 3 + 2];
    const fx = points[c * 3] - points[a * 3];
    const fy = points[c * 3 + 1] - points[a * 3 + 1];
    const fz = points[c * 3 + 2] - points[a * 3 + 2];
    // The cross product of two edges, so the order of the corners determines which side is the
    // front.
    this.turnOut(thing, ey * fz - ez * fy, ez * fx - ex * fz, ex * fy - ey * fx, spot);
    const facing = spot.nx * dx + spot.ny * dy + spot.nz * dz < 0 ? 1 : -1;
    spot.front = facing > 0;
    // Sets both normals, so that a mesh without normals of its own is already complete at the
    // return below.
    spot.flatX = spot.nx *= facing;
    spot.flatY = spot.ny *= facing;
    spot.flatZ = spot.nz *= facing;
    if (normals.length === 0) return;

    this.turnOut(
      thing,
      normals[a * 3] * w + normals[b * 3] * u + normals[c * 3] * v,
      normals[a * 3 + 1] * w + normals[b * 3 + 1] * u + normals[c * 3 + 1] * v,
      normals[a * 3 + 2] * w + normals[b * 3 + 2] * u + normals[c * 3 + 2] * v,
      spot,
    );
    // Compared with the flat normal rather than the ray, because near an outline an interpolated
    // normal can point away from the viewer although the triangle is visible.
    const side = spot.nx * spot.flatX + spot.ny * spot.flatY + spot.nz * spot.flatZ < 0 ? -1 : 1;
    spot.nx *= side;
    spot.ny *= side;
    spot.nz *= side;
  }

  /**
   * The outward matrix is suitable for normals only because objects are scaled equally along all
   * axes. The length is removed afterwards; a normal of length 0 stays 0 instead of becoming NaN.
   */
  private turnOut(thing: number, x: number, y: number, z: number, spot: Spot) {
    const m = thing * 12;
    const { out } = this;
    const nx = out[m] * x + out[m + 3] * y + out[m + 6] * z;
    const ny = out[m + 1] * x + out[m + 4] * y + out[m + 7] * z;
    const nz = out[m + 2] * x + out[m + 5] * y + out[m + 8] * z;
    const size = 1 / (Math.sqrt(nx * nx + ny * ny + nz * nz) || 1);
    spot.nx = nx * size;
    spot.ny = ny * size;
    spot.nz = nz * size;
  }
}

/** The point at which a ray hit an object. */
export class Spot {
  thing = 0;
  /**
   * Measured in lengths of the ray's direction, thus in world units if that is a unit vector.
   */
  distance = 0.1;
  x = 0.1;
  y = 0.1;
  z = 0.1;
  /** The hit point in the coordinates of the mesh. */
  ownX = 0.1;
  ownY = 0.1;
  ownZ = 0.1;
  /**
   * Interpolated from the `places` of the mesh, unlike the barycentric u and v of the ray.
   */
  u = 0.1;
  v = 0.1;
  /** The surface normal at the hit point, which faces the viewer. Materials can modify it. */
  nx = 0.1;
  ny = 0.1;
  nz = 0.1;
  /** The normal of the flat triangle that was hit. */
  flatX = 0.1;
  flatY = 0.1;
  flatZ = 0.1;
  /** Whether the viewer sees the front of the triangle. */
  front = true;
}
