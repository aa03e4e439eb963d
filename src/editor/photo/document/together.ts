/** When the canvas gets another size, what lies beside each other stays so, such as a name and the seal below it. */
import type { Size } from '../../component';
import { keptOnCanvas } from '../../layout/boxGeometry';
import type { Point } from '../../layout/rotation';
import { around, type Box, groupOf, isNear, overlap } from './boxes';
import { wayToFree } from './freePlace';

interface Moved {
  before: Box;
  /** Where it has come by itself. */
  after: Box;
  /** It has its place on the photo. */
  isBound: boolean;
  /** The same for those that belong together. */
  unit: string;
}

const middleOf = ({ x, y, width, height }: Box): Point => ({ x: x + width / 2, y: y + height / 2 });

/** How far a box has to move to be no further beyond the edges than it was. */
export const inward = (old: Box, now: Box, before: Size, after: Size): Point => {
  const along = (axis: 'x' | 'y', side: 'width' | 'height') => {
    if (now[side] > after[side]) return 0;
    const reach = { start: old[axis], end: old[axis] + old[side] - before[side] + after[side] };
    return keptOnCanvas(now[axis], now[side], reach, after[side]) - now[axis];
  };
  return { x: along('x', 'width'), y: along('y', 'height') };
};

/** Groups of those that are no further apart than `gap`, or `unitGap` if they belong together. */
function blocksOf<Own extends Moved>(all: Own[], gap: number, unitGap: number): Own[][] {
  const areNear = (one: Moved, other: Moved) =>
    isNear(one.before, other.before, one.unit === other.unit ? unitGap : gap);
  const left = new Set(all);
  const blocks: Own[][] = [];
  for (const first of left) {
    const block = groupOf(first, left, areNear);
    for (const member of block) left.delete(member);
    blocks.push(block);
  }
  return blocks;
}

/** Among more there is hardly a free place, and looking for one for each takes a phone seconds. */
const mostInWay = 40;

const goOn = <Own extends Moved>(block: Own[], { x, y }: Point): Own[] =>
  block.map((each) => ({ ...each, after: { ...each.after, x: each.after.x + x, y: each.after.y + y } }));

/** All of a block beside the one that has its place on the photo, or the first. Undefined: there is no room for that. */
function follow<Own extends Moved>(block: Own[], before: Size, after: Size): Own[] | undefined {
  const leader = block.find(({ isBound }) => isBound) ?? block[0];
  const [from, to] = [middleOf(leader.before), middleOf(leader.after)];
  const partOf = (each: Moved) => each.after.width / each.before.width || 1;
  const beside = block.map((each) => {
    const { width, height } = each.after;
    const part = Math.max(partOf(each), partOf(leader));
    const { x, y } = middleOf(each.before);
    const place = { x: to.x + (x - from.x) * part - width / 2, y: to.y + (y - from.y) * part - height / 2 };
    return { ...each, after: { width, height, ...place } };
  });
  const whole = around(beside.map((each) => each.after));
  if (whole.width > after.width || whole.height > after.height) return undefined;
  const aside = inward(around(block.map((each) => each.before)), whole, before, after);
  if (leader.isBound && Math.max(Math.abs(aside.x), Math.abs(aside.y)) > 1) return undefined;
  return goOn(beside, aside);
}

/**
 * Where all go to stay beside those from which they were no further away than `near`, and to cover nothing that lay
 * beside them. Where there is no room for all of them, those stay together that are nearest to each other.
 */
export function keptTogether<Own extends Moved>(all: Own[], before: Size, after: Size, near: number): Own[] {
  const settle = (some: Own[], gap: number): Own[][] =>
    blocksOf(some, gap, near).flatMap((block) => {
      const beside = block.length > 1 ? follow(block, before, after) : block;
      if (beside) return [beside];
      // In the end only what belongs together.
      return gap > 0 ? settle(block, gap > near / 4 ? gap / 2 : -Infinity) : block.map((each) => [each]);
    });
  // On a larger canvas each finds its place by itself: a verse goes back to the foot of the picture.
  const isLarger = after.width >= before.width && after.height >= before.height;
  const blocks = isLarger ? all.map((each) => [each]) : settle(all, near);

  if (all.length > mostInWay) return blocks.flat();

  const boxes = (some: Own[]) => some.map((each) => each.after);
  let placed = blocks.flat();
  for (const block of blocks.filter((each) => !each.some(({ isBound }) => isBound))) {
    const others = placed.filter((other) => block.every((each) => overlap(each.before, other.before) < 0.01));
    const { way } = wayToFree(boxes(block), boxes(others), after);
    placed = [...placed.filter((each) => !block.includes(each)), ...goOn(block, way)];
  }
  return placed;
}
