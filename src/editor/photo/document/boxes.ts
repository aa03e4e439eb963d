/**
 * Calculates the boxes of components on a canvas, and how these boxes are positioned relative to each other. All
 * lengths are in document pixels.
 */
import type { Size } from '../../component';
import calculateRotatedCorners, { type Point } from '../../layout/rotation';
import { lettersOf } from '../kinds/artText/artText';
import { kindOf } from '../kinds/kinds';
import type { DocumentComponent, PhotoDocument } from './types';

export type Box = Point & Size;

// ------------------------------------------------------------ the boxes of components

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

/** The box of a component. For a text, without the padding around its characters. */
export const outlineOf = (component: DocumentComponent, canvas: PhotoDocument): Box =>
  component.type === 'art-text' ? lettersOf(component) : boxOf(component, canvas);

/** The smallest unrotated box around the outline of a component, which may be rotated. */
export function boundsOf(component: DocumentComponent, canvas: PhotoDocument): Box {
  const { x, y, width, height } = outlineOf(component, canvas);
  const corners = calculateRotatedCorners({ x, y }, { x: x + width, y: y + height }, component.rotate ?? 0);
  return around(Object.values(corners).map((corner: Point) => ({ ...corner, width: 0, height: 0 })));
}

/** The outline of a component; undefined if the component is invisible, such as an empty text. */
export const seenOf = (component: DocumentComponent | null, canvas: PhotoDocument): Box | undefined =>
  component && component.data.text !== '' ? outlineOf(component, canvas) : undefined;

/** Whether at least a part of a component can be seen on the canvas. */
export function isOnPicture(component: DocumentComponent, canvas: PhotoDocument): boolean {
  const box = seenOf(component, canvas);
  return box !== undefined && !isApart(box, { ...canvas, x: 0, y: 0 });
}

/** Whether the user's signature can be seen on the page. */
export const isSigned = (page: PhotoDocument): boolean =>
  page.components.some((component) => component?.type === 'watermark' && isOnPicture(component, page));

// ------------------------------------------------------------ comparing boxes

/** Whether two sizes have the same proportions. */
export const isAlike = (one: Size, other: Size) =>
  Math.abs((one.width * other.height) / (one.height * other.width) - 1) < 1e-6;

/** The smallest box that contains all the given boxes. */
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

/** Whether the gap between two boxes is no larger than this, both horizontally and vertically. */
export function isNear(one: Box, other: Box, gap: number): boolean {
  const { width, height } = around([one, other]);
  return width <= one.width + other.width + gap && height <= one.height + other.height + gap;
}

/** The group that `first` belongs to: all items that are near `first`, or near another member of the group. */
export function groupOf<Item>(
  first: Item,
  others: Iterable<Item>,
  areNear: (member: Item, other: Item) => boolean,
): Item[] {
  const left = new Set(others);
  left.delete(first);
  const group = [first];
  for (const member of group) {
    for (const other of left) {
      if (!areNear(member, other)) continue;
      left.delete(other);
      group.push(other);
    }
  }
  return group;
}

/** How much two boxes cover each other: 0 if they are apart, 1 if one contains the other. */
export function overlap(one: Box, other: Box): number {
  const shared = (from: number, length: number, otherFrom: number, otherLength: number) =>
    Math.max(Math.min(from + length, otherFrom + otherLength) - Math.max(from, otherFrom), 0);
  const area = shared(one.x, one.width, other.x, other.width) * shared(one.y, one.height, other.y, other.height);
  return area && (area / Math.min(one.width * one.height, other.width * other.height)) ** 2;
}
