/** Keeps components that are beside each other together when the canvas changes size, such as a name and its seal. */
import type { Size } from '../../component';
import { keptOnCanvas } from '../../layout/boxGeometry';
import type { Point } from '../../layout/rotation';
import { around, type Box, groupOf, isNear, overlap } from './boxes';
import { wayToFree } from './freePlace';

interface Moved {
  before: Box;
  /** The component's box on the new canvas before other components are taken into account. */
  after: Box;
  /** The component moves with the photo, as stickers do. Texts, in contrast, follow the edges of the canvas. */
  isBound: boolean;
  /** Components with the same value are one group, such as a verse and its author. */
  unit: string;
}

const middleOf = ({ x, y, width, height }: Box): Point => ({ x: x + width / 2, y: y + height / 2 });

/** The shift after which a box doesn't stick out of the canvas further than before. */
export const inward = (old: Box, now: Box, before: Size, after: Size): Point => {
  const along = (axis: 'x' | 'y', side: 'width' | 'height') => {
    if (now[side] > after[side]) return 0;
    // A box that has shrunk must stick out less than before. Otherwise all of it might be outside the canvas.
    const part = Math.min(now[side] / old[side] || 1, 1);
    const end = after[side] + (old[axis] + old[side] - before[side]) * part;
    return keptOnCanvas(now[axis], now[side], { start: old[axis] * part, end }, after[side]) - now[axis];
  };
  return { x: along('x', 'width'), y: along('y', 'height') };
};

/**
 * Divides the components into groups. Components are in the same group if the gap between them is at most `gap`, or
 * `unitGap` if they have the same `unit`.
 */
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

/**
 * If there are more components than this, the search for free places is skipped: there is hardly any free space, and
 * the search would take seconds on a phone.
 */
const mostInWay = 40;

const goOn = <Own extends Moved>(block: Own[], { x, y }: Point): Own[] =>
  block.map((each) => ({ ...each, after: { ...each.after, x: each.after.x + x, y: each.after.y + y } }));

/**
 * Places a group of components around the component that moves with the photo. If there is none, places them around the
 * first component. Returns undefined if the group doesn't fit on the canvas.
 */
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
 * Corrects the positions that components get on a canvas of another size: those no further apart than `near` stay
 * together, and none covers a component that it didn't cover before. If there isn't enough space for all of them, only
 * the components nearest to each other stay together.
 */
export function keptTogether<Own extends Moved>(all: Own[], before: Size, after: Size, near: number): Own[] {
  const settle = (some: Own[], gap: number): Own[][] =>
    blocksOf(some, gap, near).flatMap((block) => {
      const beside = block.length > 1 ? follow(block, before, after) : block;
      if (beside) return [beside];
      // If the gap is already small, the last attempt only keeps components of the same `unit` together, such as a
      // verse and its author.
      return gap > 0 ? settle(block, gap > near / 4 ? gap / 2 : -Infinity) : block.map((each) => [each]);
    });
  // On a larger canvas each component is placed by itself, so that a verse returns to the bottom of the picture.
  const isLarger = after.width >= before.width && after.height >= before.height;
  return uncovered(isLarger ? all.map((each) => [each]) : settle(all, near), after);
}

/**
 * Moves groups of components aside, so that none covers a component that it didn't cover before. Groups with a component
 * that moves with the photo stay in place.
 */
export function uncovered<Own extends Moved>(blocks: Own[][], after: Size): Own[] {
  const boxes = (some: Own[]) => some.map((each) => each.after);
  let placed = blocks.flat();
  if (placed.length > mostInWay) return placed;
  for (const block of blocks.filter((each) => !each.some(({ isBound }) => isBound))) {
    const others = placed.filter((other) => block.every((each) => overlap(each.before, other.before) < 0.01));
    const { way } = wayToFree(boxes(block), boxes(others), after);
    placed = [...placed.filter((each) => !block.includes(each)), ...goOn(block, way)];
  }
  return placed;
}
