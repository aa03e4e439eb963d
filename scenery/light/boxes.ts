/**
 * A bounding volume hierarchy, so that a ray is only tested against nearby objects. It is used for the triangles of a
 * mesh and for the objects of a scene.
 */
export interface BoxTree {
  /** The bounding boxes of the nodes. Each has six numbers: minimum x, y, z and maximum x, y, z. */
  bounds: Float32Array;
  /**
   * For a branch, the index of its first child, which the second one follows. For a leaf, its first index in `order`.
   */
  first: Int32Array;
  /** The number of objects in a leaf; 0 for a branch. */
  count: Int32Array;
  order: Uint32Array;
}

const bins = 12;
const costs = new Float64Array(bins);
const binCount = new Int32Array(bins);
const binBounds = new Float64Array(bins * 6);

/** `boxes` has six numbers per object, in the format of `bounds`. */
export function growTree(boxes: Float32Array, leafSize = 4): BoxTree {
  const total = boxes.length / 6;
  const order = Uint32Array.from({ length: total }, (_, i) => i);
  const bounds = new Float32Array(Math.max(total * 2, 2) * 6);
  const first = new Int32Array(Math.max(total * 2, 2));
  const count = new Int32Array(Math.max(total * 2, 2));
  let nodes = 1;
  const waiting = [0, 0, total];

  while (waiting.length > 0) {
    const end = waiting.pop()!;
    const start = waiting.pop()!;
    const node = waiting.pop()!;

    const box = node * 6;
    const middle = [Infinity, Infinity, Infinity, -Infinity, -Infinity, -Infinity];
    for (let axis = 0; axis < 3; axis++) {
      let low = Infinity;
      let high = -Infinity;
      let lowMiddle = Infinity;
      let highMiddle = -Infinity;
      for (let i = start; i < end; i++) {
        const at = order[i] * 6 + axis;
        const a = boxes[at];
        const b = boxes[at + 3];
        if (a < low) low = a;
        if (b > high) high = b;
        const m = a + b;
        if (m < lowMiddle) lowMiddle = m;
        if (m > highMiddle) highMiddle = m;
      }
      bounds[box + axis] = low;
      bounds[box + 3 + axis] = high;
      middle[axis] = lowMiddle;
      middle[axis + 3] = highMiddle;
    }

    const split = end - start > leafSize ? divide(boxes, order, start, end, middle) : -1;
    if (split < 0) {
      first[node] = start;
      count[node] = end - start;
      continue;
    }
    first[node] = nodes;
    waiting.push(nodes, start, split, nodes + 1, split, end);
    nodes += 2;
  }
  return { bounds: bounds.slice(0, nodes * 6), first: first.slice(0, nodes), count: count.slice(0, nodes), order };
}

/**
 * Partitions the objects from `start` to `end` into two groups with small bounding boxes. Returns the start of the
 * second group.
 */
function divide(boxes: Float32Array, order: Uint32Array, start: number, end: number, middle: number[]): number {
  let axis = 0;
  for (let i = 1; i < 3; i++) if (middle[i + 3] - middle[i] > middle[axis + 3] - middle[axis]) axis = i;
  const low = middle[axis];
  const span = middle[axis + 3] - low;
  if (!(span > 0)) return end - start > 64 ? (start + end) >> 1 : -1;
  const toBin = (bins * 0.99999) / span;

  binCount.fill(0);
  for (let i = 0; i < bins; i++) {
    binBounds.fill(Infinity, i * 6, i * 6 + 3);
    binBounds.fill(-Infinity, i * 6 + 3, i * 6 + 6);
  }
  for (let i = start; i < end; i++) {
    const at = order[i] * 6;
    const bin = ((boxes[at + axis] + boxes[at + axis + 3] - low) * toBin) | 0;
    binCount[bin]++;
    widen(binBounds, bin * 6, boxes, at);
  }

  const grown = new Float64Array(6);
  const sweep = (from: number, step: number) => {
    grown.fill(Infinity, 0, 3).fill(-Infinity, 3);
    let inside = 0;
    for (let i = 0, bin = from; i < bins - 1; i++, bin += step) {
      widen(grown, 0, binBounds, bin * 6);
      inside += binCount[bin];
      costs[step > 0 ? bin : bin - 1] += inside === 0 ? 0 : inside * surface(grown);
    }
  };
  costs.fill(0);
  sweep(0, 1);
  sweep(bins - 1, -1);
  let best = 0;
  for (let i = 1; i < bins - 1; i++) if (costs[i] < costs[best]) best = i;

  let left = start;
  let right = end - 1;
  while (left <= right) {
    const at = order[left] * 6 + axis;
    if ((((boxes[at] + boxes[at + 3] - low) * toBin) | 0) <= best) left++;
    else {
      const other = order[right];
      order[right--] = order[left];
      order[left] = other;
    }
  }
  return left === start || left === end ? (start + end) >> 1 : left;
}

function widen(into: Float64Array, at: number, from: Float32Array | Float64Array, index: number) {
  for (let i = 0; i < 3; i++) {
    if (from[index + i] < into[at + i]) into[at + i] = from[index + i];
    if (from[index + i + 3] > into[at + i + 3]) into[at + i + 3] = from[index + i + 3];
  }
}

function surface(box: Float64Array): number {
  const x = box[3] - box[0];
  const y = box[4] - box[1];
  const z = box[5] - box[2];
  return x * y + y * z + z * x;
}
