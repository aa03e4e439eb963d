/**
 * Calculates how dragging and pinching change the box of a component. All lengths are in document pixels unless a
 * comment says "points".
 */
import type { Size } from '../component';
import type { Point } from './rotation';

/**
 * An edge of a box snaps to the edge of the canvas if it is closer than this. A fraction of the canvas's width or
 * height.
 */
const snapShare = 0.01;

/** The smallest factor of a single pinch: a component that shrinks further can't be touched any more. */
const smallestFactor = 0.1;

/**
 * The top left corner of a dragged box, after its edges have snapped to nearby edges of the canvas. Ignores rotation.
 */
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

/** The smallest part of a component that must stay on the canvas, so that the user can still touch it. In points. */
export const leastInSight = 30;

/** Moves a box, which may be rotated, back until at least `least` pixels of it are on the canvas. */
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

/**
 * The start of a box along one axis after its length has changed: the box stays on the canvas, unless it stuck out
 * before.
 */
export const keptOnCanvas = (start: number, length: number, before: { start: number; end: number }, room: number) =>
  Math.max(Math.min(start, Math.max(room, before.end) - length), Math.min(before.start, 0));

/**
 * Converts the scale of a pinch to the factor for the component. Doubles the change, because fingers can't move far on
 * a small screen.
 */
export const pinchFactor = (scale: number) => Math.max(1 + 2 * (scale - 1), smallestFactor);

/** The shift of a box's top left corner that keeps its centre in place when its size changes. */
export const centreShift = (before: Size, after: Size): Point => ({
  x: (before.width - after.width) / 2,
  y: (before.height - after.height) / 2,
});

/**
 * The point about which a pinch scales a box, so that its distances from the left and the right edge of the canvas keep
 * their ratio, and those from the top and the bottom, too. So a box in the middle grows in all directions, one at an edge
 * grows away from it, and both stay on the canvas while they fit. A box that sticks out by more than `slack` on one side
 * only is scaled about its middle, so that it comes back onto the canvas when it gets smaller.
 */
export function pinchCentre(box: Point & Size, canvas: Size, slack: number): Point {
  const between = (place: number, from: number, to: number) => Math.min(Math.max(place, from), to);
  const along = (start: number, length: number, room: number) => {
    const free = room - length;
    const inside = between(start, Math.min(free, 0), Math.max(free, 0));
    if (Math.abs(start - inside) > slack) return between(start + length / 2, 0, room);
    // A box as long as the canvas touches both edges, apart from rounding errors.
    return Math.abs(free) < 1e-6 ? room / 2 : (room * inside) / free;
  };
  return { x: along(box.x, box.width, canvas.width), y: along(box.y, box.height, canvas.height) };
}

/**
 * The top left corner of a text that is centred on a point, moved so that the text stays on the page if it fits there.
 */
export function around(middle: Point, size: Size, page: Size): Point {
  const from = (at: number, length: number, room: number) => Math.max(Math.min(at - length / 2, room - length), 0);
  return { x: from(middle.x, size.width, page.width), y: from(middle.y, size.height, page.height) };
}

/**
 * Returns how far a box has to move to lie on the page. If it is larger than the page, it then sticks out evenly on both
 * sides.
 */
export function wayToPage(box: Point & Size, page: Size): Point {
  function way(start: number, length: number, room: number): number {
    const [middle, half] = [start + length / 2, Math.min(length, room) / 2];
    const distance = Math.min(Math.max(middle, half), room - half) - middle;
    // Measured positions aren't exact.
    return Math.abs(distance) < 0.5 ? 0 : distance;
  }
  return { x: way(box.x, box.width, page.width), y: way(box.y, box.height, page.height) };
}

/**
 * The shortest side of the frame around a selected component, in points. On a smaller frame, its handles would overlap.
 */
const leastSide = 30;
const leastSideWithHandle = 54;

/**
 * If a component is smaller than this, in points, the handles would cover it, so the frame gets larger than the
 * component.
 */
const handlesRoom = 60;

/**
 * The frame around a selected component, large enough for its handles. `corner` is in document pixels; `width` and
 * `height` are in points; `density` is the number of document pixels per point.
 */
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
