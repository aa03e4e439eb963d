/** Where something new goes on a picture, beside what people have put there before. */
import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { lettersOf } from '../kinds/artText/artText';
import { kindOf } from '../kinds/kinds';
import type { DocumentComponent, PhotoDocument } from './types';

type Box = Point & Size;

export function sizeOf(component: DocumentComponent, canvas: PhotoDocument): Size {
  const box = { ...component.style, ...component.containerStyle };
  const { width = 0, height = 0 } = kindOf(component)?.sizeOf?.(component, canvas) ?? box;
  return { width, height };
}

function boxOf(component: DocumentComponent, canvas: PhotoDocument): Box {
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
function overlap(one: Box, other: Box): number {
  const shared = (from: number, length: number, otherFrom: number, otherLength: number) =>
    Math.max(Math.min(from + length, otherFrom + otherLength) - Math.max(from, otherFrom), 0);
  const area = shared(one.x, one.width, other.x, other.width) * shared(one.y, one.height, other.y, other.height);
  return area && (area / Math.min(one.width * one.height, other.width * other.height)) ** 2;
}

/** The place next to the middle where a box of this size covers none of the others, or else the least of them. */
export function findPlace(canvas: PhotoDocument, { width, height }: Size): { place: Point; isFree: boolean } {
  const others = canvas.components.flatMap((component) => takenBy(component, canvas) ?? []);
  const middle = { x: (canvas.width - width) / 2, y: (canvas.height - height) / 2 };

  /** The middle, and right beside each of the others. What is longer than the canvas stays in the middle. */
  const candidates = (centre: number, edges: number[]) =>
    centre > 0 ? [centre, ...edges.map((edge) => Math.min(Math.max(edge, 0), 2 * centre))] : [centre];
  const columns = candidates(
    middle.x,
    others.flatMap((box) => [box.x + box.width, box.x - width]),
  );
  const rows = candidates(
    middle.y,
    others.flatMap((box) => [box.y + box.height, box.y - height]),
  );

  let best = { place: middle, covered: Infinity, distance: 0 };
  for (const x of columns) {
    for (const y of rows) {
      // A few pixels don't count.
      const covered = Math.round(100 * others.reduce((sum, box) => sum + overlap({ x, y, width, height }, box), 0));
      // Below something is nearer than beside it.
      const distance = 2 * Math.abs(x - middle.x) + Math.abs(y - middle.y);
      if (covered < best.covered || (covered === best.covered && distance < best.distance))
        best = { place: { x, y }, covered, distance };
    }
  }
  return { place: best.place, isFree: best.covered === 0 };
}

export const freePlace = (canvas: PhotoDocument, size: Size): Point => findPlace(canvas, size).place;
