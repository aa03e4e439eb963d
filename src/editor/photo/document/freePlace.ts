/** Finds free space on a photo for new components. */
import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { around, type Box, boxOf, overlap } from './boxes';
import type { DocumentComponent, PhotoDocument } from './types';

/**
 * The box that new components must not cover; undefined for photos and other large backgrounds, which new components
 * may cover.
 */
function takenBy(component: DocumentComponent | null, canvas: PhotoDocument): Box | undefined {
  if (!component?.position || component.isDefault || component.data.text === '') return undefined;
  const box = boxOf(component, canvas);
  return box.width * box.height > (canvas.width * canvas.height) / 2 ? undefined : box;
}

/** The sum of `overlap` between two lists of boxes, in whole percent. Stops counting once it exceeds `most`. */
function coverOf(boxes: Box[], others: Box[], most = Infinity): number {
  let covered = 0;
  for (const box of boxes) {
    for (const other of others) {
      covered += 100 * overlap(box, other);
      if (covered > most + 1) return covered;
    }
  }
  return Math.round(covered);
}

/**
 * The number of shifts to try along each axis. On a page with some hundred components, trying all of them would take
 * minutes.
 */
const mostWays = 80;

/** The shortest shift after which a group of boxes covers no other box, or as little of the other boxes as possible. */
export function wayToFree(boxes: Box[], others: Box[], canvas: Size): { way: Point; isFree: boolean } {
  const whole = around(boxes);

  /**
   * The shifts to try along one axis, the shortest first: no shift, and those to a place right beside another box. If
   * the group is longer than the canvas, it isn't shifted.
   */
  const waysAlong = (axis: 'x' | 'y', side: 'width' | 'height') => {
    const room = canvas[side] - whole[side];
    if (room <= 0) return [0];
    const edges = others.flatMap((box) => [box[axis] + box[side], box[axis] - whole[side]]);
    const ways = edges.map((edge) => Math.min(Math.max(edge, 0), room) - whole[axis]);
    return [...new Set([0, ...ways])].sort((one, other) => Math.abs(one) - Math.abs(other)).slice(0, mostWays);
  };
  const [across, down] = [waysAlong('x', 'width'), waysAlong('y', 'height')];

  let best = { way: { x: 0, y: 0 }, covered: Infinity, distance: 0 };
  for (const x of across) {
    for (const y of down) {
      // Horizontal shifts count double: a place below another box is better than a place beside it.
      const distance = 2 * Math.abs(x) + Math.abs(y);
      if (best.covered === 0 && distance >= best.distance) continue;
      const moved = boxes.map((box) => ({ ...box, x: box.x + x, y: box.y + y }));
      const covered = coverOf(moved, others, best.covered);
      if (covered < best.covered || (covered === best.covered && distance < best.distance))
        best = { way: { x, y }, covered, distance };
    }
  }
  return { way: best.way, isFree: best.covered === 0 };
}

/** The free place nearest to the centre of the canvas. */
export function findPlace(canvas: PhotoDocument, { width, height }: Size): { place: Point; isFree: boolean } {
  const others = canvas.components.flatMap((component) => takenBy(component, canvas) ?? []);
  const middle = { x: (canvas.width - width) / 2, y: (canvas.height - height) / 2 };
  const { way, isFree } = wayToFree([{ ...middle, width, height }], others, canvas);
  return { place: { x: middle.x + way.x, y: middle.y + way.y }, isFree };
}

export const freePlace = (canvas: PhotoDocument, size: Size): Point => findPlace(canvas, size).place;
