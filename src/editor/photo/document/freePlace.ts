/** Finds room for new components between those that are on a photo already. */
import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { around, type Box, boxOf, overlap } from './boxes';
import type { DocumentComponent, PhotoDocument } from './types';

/** The box that new components stay clear of; undefined for photos and papers, on which others lie. */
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

/** The number of shifts to try along each axis. All of them would take minutes on a page of some hundred components. */
const mostWays = 80;

/** The shortest shift of a group of boxes after which they cover none of the others, or as little of them as possible. */
export function wayToFree(boxes: Box[], others: Box[], canvas: Size): { way: Point; isFree: boolean } {
  const whole = around(boxes);

  /** No shift, or one to a place right beside another box, the shortest first. A group longer than the canvas stays. */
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
      // A place below another box is better than one beside it.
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
