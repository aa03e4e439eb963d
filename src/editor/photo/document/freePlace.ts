/** Where something new goes on a picture, beside what people have put there before. */
import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { lettersOf } from '../kinds/artText/artText';
import { kindOf } from '../kinds/kinds';
import type { DocumentComponent, PhotoDocument } from './types';

export type Box = Point & Size;

export function sizeOf(component: DocumentComponent, canvas: PhotoDocument): Size {
  const box = { ...component.style, ...component.containerStyle };
  const { width = 0, height = 0 } = kindOf(component)?.sizeOf?.(component, canvas) ?? box;
  return { width, height };
}

export function boxOf(component: DocumentComponent, canvas: PhotoDocument): Box {
  const { left = 0, top = 0 } = component.style as { left?: number; top?: number };
  const { x, y, bottom } = component.position ?? { x: left, y: top };
  const { width, height } = sizeOf(component, canvas);
  return { x, y: bottom == null ? y : canvas.height - bottom - height, width, height };
}

/** Without the room around letters. */
export const outlineOf = (component: DocumentComponent, canvas: PhotoDocument): Box =>
  component.type === 'art-text' ? lettersOf(component) : boxOf(component, canvas);

/** What is seen of a component; undefined: nothing. */
export const seenOf = (component: DocumentComponent | null, canvas: PhotoDocument): Box | undefined =>
  component && component.data.text !== '' ? outlineOf(component, canvas) : undefined;

/** The least box that holds them all. */
export function around(boxes: Box[]): Box {
  const [x, y] = [Math.min(...boxes.map((box) => box.x)), Math.min(...boxes.map((box) => box.y))];
  return {
    x,
    y,
    width: Math.max(...boxes.map((box) => box.x + box.width)) - x,
    height: Math.max(...boxes.map((box) => box.y + box.height)) - y,
  };
}

export const isApart = (one: Box, other: Box) =>
  one.x >= other.x + other.width ||
  other.x >= one.x + one.width ||
  one.y >= other.y + other.height ||
  other.y >= one.y + one.height;

/** Also when only a part of it does. */
export function isOnPicture(component: DocumentComponent, canvas: PhotoDocument): boolean {
  const box = seenOf(component, canvas);
  return box !== undefined && !isApart(box, { ...canvas, x: 0, y: 0 });
}

/** What new ones keep off; undefined for a ground on which others lie. */
function takenBy(component: DocumentComponent | null, canvas: PhotoDocument): Box | undefined {
  if (!component?.position || component.isDefault || component.data.text === '') return undefined;
  const box = boxOf(component, canvas);
  return box.width * box.height > (canvas.width * canvas.height) / 2 ? undefined : box;
}

/** How much two boxes are in each other's way: 0 beside each other, 1 when one lies within the other. */
export function overlap(one: Box, other: Box): number {
  const shared = (from: number, length: number, otherFrom: number, otherLength: number) =>
    Math.max(Math.min(from + length, otherFrom + otherLength) - Math.max(from, otherFrom), 0);
  const area = shared(one.x, one.width, other.x, other.width) * shared(one.y, one.height, other.y, other.height);
  return area && (area / Math.min(one.width * one.height, other.width * other.height)) ** 2;
}

/** How much boxes cover of others, in hundredths: a few pixels don't count. Above `most` it isn't told how much more. */
export function coverOf(boxes: Box[], others: Box[], most = Infinity): number {
  let covered = 0;
  for (const box of boxes) {
    for (const other of others) {
      covered += 100 * overlap(box, other);
      if (covered > most + 1) return covered;
    }
  }
  return Math.round(covered);
}

/** Along each side. Pages of some hundred parts would take minutes with all. */
const mostWays = 80;

/** How far boxes have to go together to cover none of the others, or else the least of them. */
export function wayToFree(boxes: Box[], others: Box[], canvas: Size): { way: Point; isFree: boolean } {
  const whole = around(boxes);

  /** To stay, or to lie right beside one of the others, the shortest first. What is longer than the canvas stays. */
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
      // Below something is nearer than beside it.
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

/** The free place next to the middle. */
export function findPlace(canvas: PhotoDocument, { width, height }: Size): { place: Point; isFree: boolean } {
  const others = canvas.components.flatMap((component) => takenBy(component, canvas) ?? []);
  const middle = { x: (canvas.width - width) / 2, y: (canvas.height - height) / 2 };
  const { way, isFree } = wayToFree([{ ...middle, width, height }], others, canvas);
  return { place: { x: middle.x + way.x, y: middle.y + way.y }, isFree };
}

export const freePlace = (canvas: PhotoDocument, size: Size): Point => findPlace(canvas, size).place;
