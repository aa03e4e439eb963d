/** Eroded terrain: branching valleys with ridges between them. */
import { Mesh } from '../light/mesh';
import { layers2 } from '../light/noise';
import { Random } from '../light/random';
import { clamp, mix, type Vector } from '../light/vectors';

export type Ground = (x: number, z: number) => number;

export interface Upland {
  seed?: number;
  /** The side length of the square terrain, and its approximate height. */
  width: number;
  height: number;
  /** Returns how fast the terrain rises at a point, from 0 to 1. The coordinates are fractions of the side length. */
  lift?: (x: number, z: number) => number;
  /** The strength of soil creep: higher for round hills, lower for sharp ridges. */
  soft?: number;
  /** The maximum slope of the terrain, as height per distance. */
  steep?: number;
  /** The number of cells per side at the highest resolution. */
  cells?: number;
}

/** Generates terrain by uplift and erosion, first at a low resolution, then at higher ones. Its centre is at 0, 0. */
export function upland({ seed = 1, width, height, lift = () => 1, soft = 0.02, steep = 0.75, cells = 512 }: Upland): Ground {
  const random = new Random(seed);
  let size = cells / 8;
  let heights = Float32Array.from({ length: size * size }, (_, i) => {
    const [x, y] = [i % size, Math.floor(i / size)];
    return 0.002 + 0.002 * layers2((x / size) * 6 + seed * 17.7, (y / size) * 6 + seed * 3.1, 4);
  });
  for (const rounds of [160, 70, 35, 14]) {
    const rise = Float32Array.from({ length: size * size }, (_, i) => {
      const [x, y] = [(i % size) / size, Math.floor(i / size) / size];
      const uneven = 0.75 + 0.5 * layers2(x * 5 + seed * 7.3, y * 5 - seed * 4.7, 3);
      return clamp(lift(x, y)) * uneven * 0.012;
    });
    for (let round = 0; round < rounds; round++) carve(heights, rise, size, soft, (steep * width) / height, random);
    if (size < cells) {
      heights = doubled(heights, size, seed);
      size *= 2;
    }
  }
  const highest = heights.reduce((most, value) => Math.max(most, value), 0);
  for (let i = 0; i < heights.length; i++) heights[i] *= height / highest;
  return (x, z) => curved(heights, size, (x / width + 0.5) * (size - 1), (z / width + 0.5) * (size - 1));
}

/** One step of erosion: all cells rise, and rivers cut deeper the more area they drain. */
function carve(heights: Float32Array, rise: Float32Array, size: number, soft: number, steep: number, random: Random) {
  const { order, below } = drain(heights, size, random);
  const hold = steep * heights.reduce((most, value) => Math.max(most, value), 0);
  const drained = new Float32Array(heights.length).fill(1);
  for (let i = order.length - 1; i >= 0; i--) if (below[order[i]] >= 0) drained[below[order[i]]] += drained[order[i]];
  const unit = 1 / size;
  for (const at of order) {
    const to = below[at];
    if (to < 0) continue;
    const step = Math.abs(at - to) === 1 || Math.abs(at - to) === size ? unit : unit * Math.SQRT2;
    const cut = (1.6 * Math.sqrt(drained[at] + 3) * unit) / step;
    const left = (heights[at] + rise[at] + cut * heights[to]) / (1 + cut);
    const most = heights[to] + hold * step * random.between(0.8, 1.2);
    heights[at] = Math.min(Math.max(left, heights[to]), most);
  }
  const before = heights.slice();
  const slide = Math.min(soft * (size / 128) ** 2, 0.2);
  for (let y = 1; y < size - 1; y++) {
    for (let x = 1; x < size - 1; x++) {
      const at = y * size + x;
      heights[at] += slide * (before[at - 1] + before[at + 1] + before[at - size] + before[at + size] - 4 * before[at]);
    }
  }
}

/** Calculates the cell into which each cell drains, and the order of all cells from the edge of the terrain upwards. */
function drain(heights: Float32Array, size: number, random: Random) {
  const total = size * size;
  const below = new Int32Array(total).fill(-2);
  const order = new Int32Array(total);
  const level = new Float32Array(total);
  const isDone = new Uint8Array(total);
  // A priority queue of cells, lowest first.
  const heap = new Int32Array(total + 1);
  let waiting = 0;
  const push = (cell: number) => {
    let i = ++waiting;
    while (i > 1 && level[heap[i >> 1]] > level[cell]) {
      heap[i] = heap[i >> 1];
      i >>= 1;
    }
    heap[i] = cell;
  };
  const pop = () => {
    const lowest = heap[1];
    const last = heap[waiting--];
    let i = 1;
    for (;;) {
      let child = i * 2;
      if (child > waiting) break;
      if (child < waiting && level[heap[child + 1]] < level[heap[child]]) child++;
      if (level[heap[child]] >= level[last]) break;
      heap[i] = heap[child];
      i = child;
    }
    heap[i] = last;
    return lowest;
  };
  for (let i = 0; i < size; i++) {
    for (const cell of [i, total - 1 - i, i * size, i * size + size - 1]) {
      if (below[cell] !== -2) continue;
      below[cell] = -1;
      level[cell] = heights[cell];
      push(cell);
    }
  }
  for (let done = 0; waiting > 0; done++) {
    const cell = pop();
    order[done] = cell;
    isDone[cell] = 1;
    const x = cell % size;
    const y = (cell - x) / size;
    let steepest = 0;
    for (let dy = -1; dy <= 1; dy++) {
      for (let dx = -1; dx <= 1; dx++) {
        const nx = x + dx;
        const ny = y + dy;
        if (nx < 0 || ny < 0 || nx >= size || ny >= size) continue;
        const next = ny * size + nx;
        if (isDone[next]) {
          // The random factor keeps valleys from following the grid.
          const slope = ((level[cell] - level[next]) / Math.hypot(dx, dy)) * random.between(0.5, 1.5);
          if (below[cell] >= 0 && slope > steepest) {
            steepest = slope;
            below[cell] = next;
          }
          continue;
        }
        if (below[next] !== -2) continue;
        below[next] = cell;
        // Fills depressions up to their edge, so that every river reaches the edge of the terrain.
        level[next] = Math.max(heights[next], level[cell] + 1e-7);
        push(next);
      }
    }
  }
  return { order, below };
}

function doubled(heights: Float32Array, size: number, seed: number): Float32Array<ArrayBuffer> {
  const twice = size * 2;
  return Float32Array.from({ length: twice * twice }, (_, i) => {
    const [x, y] = [i % twice, Math.floor(i / twice)];
    const rough = layers2(x * 0.37 + seed, y * 0.37, 2) * 0.16 / twice;
    return Math.max(curved(heights, size, x / 2 - 0.25, y / 2 - 0.25) + rough, 0);
  });
}

/** Interpolates the height between cells with a smooth curve. */
function curved(heights: Float32Array, size: number, x: number, y: number): number {
  const cx = clamp(x, 1, size - 2.001);
  const cy = clamp(y, 1, size - 2.001);
  const ix = Math.floor(cx);
  const iy = Math.floor(cy);
  const u = cx - ix;
  const v = cy - iy;
  let sum = 0;
  for (let row = -1; row <= 2; row++) {
    const at = Math.min(iy + row, size - 1) * size + ix;
    const last = heights[Math.min(at + 2, heights.length - 1)];
    sum += spline(row, v) * (spline(-1, u) * heights[at - 1] + spline(0, u) * heights[at] + spline(1, u) * heights[at + 1] + spline(2, u) * last);
  }
  return sum;
}

function spline(place: number, share: number): number {
  const d = Math.abs(place - share);
  return d < 1 ? 2 / 3 - d * d + (d * d * d) / 2 : d < 2 ? (2 - d) ** 3 / 6 : 0;
}

export interface Sight {
  from: Vector;
  /** The bearing of the view in degrees, see `towards`. */
  bearing?: number;
  /** The horizontal angle for which terrain is generated, in degrees. */
  angle?: number;
  near: number;
  far: number;
  columns?: number;
  rows?: number;
}

/** A terrain mesh with the highest resolution near the viewer. */
export function groundMesh(ground: Ground, { from, bearing = 0, angle = 80, near, far, columns = 900, rows = 1100 }: Sight): Mesh {
  const half = (angle * Math.PI) / 360;
  const middle = (bearing * Math.PI) / 180;
  return new Mesh()
    .cloth(columns, rows, (u, v) => {
      const away = near * (far / near) ** v;
      const round = middle + mix(-half, half, u);
      const x = from[0] + Math.sin(round) * away;
      const z = from[2] - Math.cos(round) * away;
      return [x, ground(x, z), z];
    })
    .finish();
}

/** The highest point of the terrain. */
export function summit(ground: Ground, width: number): Vector {
  let best: Vector = [0, -Infinity, 0];
  for (let i = 0; i < 160 * 160; i++) {
    const x = ((i % 160) / 160 - 0.5) * width * 0.9;
    const z = (Math.floor(i / 160) / 160 - 0.5) * width * 0.9;
    const y = ground(x, z);
    if (y > best[1]) best = [x, y, z];
  }
  return best;
}

/**
 * Finds a viewpoint at a given distance from a mountain from which it is visible from foot to top, with the fewest
 * obstacles.
 */
export function lookout(ground: Ground, [px, py, pz]: Vector, distance: number, above: number): { from: Vector; bearing: number } {
  let best = { from: [0, 0, 0] as Vector, bearing: 0 };
  let lowest = Infinity;
  for (let round = 0; round < 360; round += 5) {
    const [sx, sz] = [Math.sin((round * Math.PI) / 180), -Math.cos((round * Math.PI) / 180)];
    const eye = ground(px - sx * distance, pz - sz * distance) + above;
    let hidden = -Infinity;
    for (let share = 0.03; share < 0.8; share += 0.01) {
      const way = distance * share;
      hidden = Math.max(hidden, (ground(px - sx * (distance - way), pz - sz * (distance - way)) - eye) / way);
    }
    const slope = hidden - (py - eye) / distance;
    if (slope < lowest) {
      lowest = slope;
      best = { from: [px - sx * distance, eye, pz - sz * distance], bearing: round };
    }
  }
  return best;
}
