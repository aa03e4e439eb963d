/** What a drag or a pinch does to a component's box. All lengths are document pixels. */
import type { Size } from '../component';
import type { Point } from './rotation';

/** An edge this near to the canvas's, as a share of the canvas, goes there. */
const snapShare = 0.01;

/** Smaller factors would leave nothing to take hold of. */
const smallestFactor = 0.1;

/** Where a dragged box comes to lie: edges near the canvas's snap to them. It counts as if not turned. */
export function snapToCanvas(corner: Point, box: Size, canvas: Size): Point {
  return {
    x: snapSide(corner.x, box.width, canvas.width),
    y: snapSide(corner.y, box.height, canvas.height),
  };
}

function snapSide(start: number, length: number, room: number): number {
  const near = snapShare * room;
  if (Math.abs(start) < near) return 0;
  return Math.abs(start + length - room) < near ? room - length : start;
}

/** What can still be tapped and dragged with a finger, in points. */
export const leastInSight = 30;

/** The nearest place at which so many pixels of a box lie on the canvas, also when it is turned. */
export function keptInSight(corner: Point, box: Size, canvas: Size, least: number, rotate = 0): Point {
  const angle = (rotate * Math.PI) / 180;
  const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
  const turned = { width: box.width * cos + box.height * sin, height: box.width * sin + box.height * cos };
  const keep = (start: number, length: number, room: number) => {
    const part = Math.min(least, length, room);
    return Math.min(Math.max(start, part - length), room - part);
  };
  const shift = centreShift(box, turned);
  return {
    x: keep(corner.x + shift.x, turned.width, canvas.width) - shift.x,
    y: keep(corner.y + shift.y, turned.height, canvas.height) - shift.y,
  };
}

/** Where a side begins whose length has changed: it doesn't leave the canvas, unless it reached beyond it before. */
export const keptOnCanvas = (start: number, length: number, before: { start: number; end: number }, room: number) =>
  Math.max(Math.min(start, Math.max(room, before.end) - length), Math.min(before.start, 0));

/** Fingers move little on a small screen: their change counts twice. */
export const pinchFactor = (scale: number) => Math.max(1 + 2 * (scale - 1), smallestFactor);

/** How far the corner of a growing box moves, so that its centre stays. */
export const centreShift = (before: Size, after: Size): Point => ({
  x: (before.width - after.width) / 2,
  y: (before.height - after.height) / 2,
});

/** Where a text lies around a point, on the page if it has room there. */
export function around(middle: Point, size: Size, page: Size): Point {
  const from = (at: number, length: number, room: number) => Math.max(Math.min(at - length / 2, room - length), 0);
  return { x: from(middle.x, size.width, page.width), y: from(middle.y, size.height, page.height) };
}

/** The least side of a selected box, in points: its handles must not cover each other. */
const leastSide = 30;
const leastSideWithHandle = 54;

/** On a smaller box the handles would cover what is in it: they stand around it. */
const handlesRoom = 60;

/** A box given in points as the handles lie around it. `density`: document pixels in a point. */
export function reachableBox(corner: Point, { width, height }: Size, density: number, hasSideHandles = false) {
  const least = hasSideHandles ? leastSideWithHandle : leastSide;
  const isSmall = Math.max(width, height) < handlesRoom;
  const reach = (side: number) => Math.max(side, least, isSmall ? Math.min(side + 20, handlesRoom) : 0);
  const [aside, above] = [width, height].map((side) => ((side - reach(side)) / 2) * density);
  return {
    left: corner.x + aside,
    top: corner.y + above,
    width: reach(width),
    height: reach(height),
  };
}
