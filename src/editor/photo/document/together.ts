/** When the canvas gets another size, what lies beside each other stays so, such as a name and the seal below it. */
import type { Size } from '../../component';
import { keptOnCanvas } from '../../layout/boxGeometry';
import type { Point } from '../../layout/rotation';

type Box = Point & Size;

interface Moved {
  before: Box;
  /** Where it has come by itself. */
  after: Box;
}

function around(boxes: Box[]): Box {
  const [x, y] = [Math.min(...boxes.map((box) => box.x)), Math.min(...boxes.map((box) => box.y))];
  return {
    x,
    y,
    width: Math.max(...boxes.map((box) => box.x + box.width)) - x,
    height: Math.max(...boxes.map((box) => box.y + box.height)) - y,
  };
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

/** Those that are no further apart than `gap`, or have others between them. */
function blocksOf<Own extends Moved>(all: Own[], gap: number): Own[][] {
  const isNear = ({ before: one }: Moved, { before: other }: Moved) => {
    const { width, height } = around([one, other]);
    return width <= one.width + other.width + gap && height <= one.height + other.height + gap;
  };
  const left = new Set(all);
  const blocks: Own[][] = [];
  for (const first of left) {
    const block = [first];
    for (const member of block) {
      left.delete(member);
      block.push(...[...left].filter((other) => !block.includes(other) && isNear(member, other)));
    }
    blocks.push(block);
  }
  return blocks;
}

/** How much further all of a block have to go to stay beside the first. Undefined: there is no room for that. */
function follow<Own extends Moved>(block: Own[], before: Size, after: Size): [Own, Point][] | undefined {
  const [{ before: old, after: now }] = block;
  const [from, to] = [middleOf(old), middleOf(now)];
  const part = now.width / old.width || 1;
  const places = block.map((each) => {
    const { width, height } = each.after;
    const { x, y } = middleOf(each.before);
    return { width, height, x: to.x + (x - from.x) * part - width / 2, y: to.y + (y - from.y) * part - height / 2 };
  });
  const whole = around(places);
  if (whole.width > after.width || whole.height > after.height) return undefined;
  const aside = inward(around(block.map((each) => each.before)), whole, before, after);
  return block.map((each, at) => {
    const { x, y } = places[at];
    return [each, { x: x + aside.x - each.after.x, y: y + aside.y - each.after.y }];
  });
}

/**
 * How much further each has to go to stay beside those from which it was no further away than `near`. Where there is no
 * room for all of them, those stay together that are nearest to each other.
 */
export function togetherShifts<Own extends Moved>(all: Own[], before: Size, after: Size, near: number): [Own, Point][] {
  // On a larger canvas each finds its place by itself: a verse goes back to the foot of the picture.
  if (after.width >= before.width && after.height >= before.height) return [];
  const settle = (some: Own[], gap: number): [Own, Point][] =>
    blocksOf(some, gap).flatMap((block) => {
      if (block.length === 1) return [];
      return follow(block, before, after) ?? (gap > near / 4 ? settle(block, gap / 2) : []);
    });
  return settle(all, near);
}
