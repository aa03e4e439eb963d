/**
 * Calculates where a component lies after its size has changed, and how wide a text becomes. Users who go back to a
 * former size get the former position and width again, also after several changes.
 */
import type { Viewbox } from '@/api/catalogue';
import type { MarkupNode } from '@/templates/markup/tree';

import type { Size } from '../component';
import { around } from '../layout/boxGeometry';
import { calculateRotate, type Point } from '../layout/rotation';
import type { MarkupDocument, PlacedComponent, Values } from './document';
import { hasWords, wordsOfSize } from './edits';
import { isColumn } from './fittedWords';
import { boxOf } from './layers';

interface Start {
  /** The component at the last undo step. */
  before: PlacedComponent;
  /** The part that gets another size: the component itself, or a text within its drawing. */
  part: PlacedComponent;
  /** The values of this part at the last undo step. */
  shown: Values;
  /** The component's position and size at the last undo step, before rotation. Undefined if they aren't known. */
  box?: Point & Size;
  /** Whether the component can stay in place. Otherwise the layout determines where it lies. */
  isFree: boolean;
  /** Whether the components above and below make room for the component. */
  isInColumn: boolean;
  /** Whether the user pinches the component. Centred texts then move away from the edges of the page. */
  isPinch: boolean;
}

/** A change of a component's size by a slider or a pinch, with all its previews. */
export interface Sizing extends Start {
  /** The component with its new size. After any other change, it isn't kept in place any more. */
  after?: PlacedComponent;
  /**
   * The point that stays in place, as fractions of the component's width and height. If `y` is missing, the layout
   * determines whether the component grows up or down.
   */
  pivot?: { x: number; y?: number };
  /** The values that a text had before the first change of its size, and the space that it had on the page. */
  first: { shown: Values; room: Partial<Viewbox> };
}

/** Whether a component lies in a box with a certain style. */
const isWithin = (nodes: MarkupNode[], name: string, style: RegExp): boolean =>
  nodes.some(
    (node) =>
      typeof node !== 'string' &&
      boxOf([node], name) &&
      (style.test(node.attributes.style ?? '') || isWithin(node.children, name, style)),
  );

/** Whether the layout gives a component a position of its own, whatever size its neighbours have. */
export const isPlaced = ({ layout }: MarkupDocument, name: string): boolean =>
  Boolean(boxOf(layout, name)?.attributes.style?.includes('absolute'));

/**
 * Whether a component can stay in place while its size changes. It can't if it belongs to the basic layout of the page
 * or to a row, in which the neighbours make room for it, or if its offset has another direction because its box is
 * rotated.
 */
export const canStay = (document: MarkupDocument, { name, tag }: PlacedComponent, isPinch: boolean): boolean =>
  (isPlaced(document, name) ||
    (tag.draggable !== 'false' && (isPinch || !isWithin(document.layout, name, /flex-direction\s*:\s*row/)))) &&
  !isWithin(document.layout, name, /transform/);

/**
 * Whether a component grows like a text. Speech bubbles don't, because their frame is visible. A pinch enlarges the
 * signature like a sticker.
 */
function isText({ part: { definition, isElement }, isPinch }: Start): boolean {
  const { data = {}, type } = definition;
  if (isPinch) return hasWords(definition);
  if ('width' in data && 'height' in data) return false;
  return hasWords(definition) || type === 'watermark' || (!isElement && 'size' in data);
}

/** Returns the alignment of a text. For vertical text, this is the side of its first column. */
function sideOf({ definition: { html = '' }, tag }: PlacedComponent, shown: Values): string | undefined {
  if (isColumn(html, shown) && !html.includes('{align}')) return html.includes('direction="right"') ? 'right' : 'left';
  return shown.align ?? /text-align:(\w+)/.exec(html)?.[1] ?? tag.align;
}

/** Returns the distance from the middle of a rotated component to its pivot. */
function reachOf({ before, pivot }: Pick<Sizing, 'before' | 'pivot'>, { width, height }: Size): Point {
  const { x, y = 0.5 } = pivot!;
  return calculateRotate({ x: (x - 0.5) * width, y: (y - 0.5) * height }, -before.angle);
}

const middleOf = ({ x, y, width, height }: Point & Size) => ({ x: x + width / 2, y: y + height / 2 });

/**
 * Texts keep the side that they are aligned to, and everything else keeps its centre. If another control, such as the
 * font, has changed the height slightly since the last change of the size, the centre from before that still counts.
 * Otherwise the component wouldn't return to its former position.
 */
function pivotOf(start: Start, last?: Sizing): Sizing['pivot'] {
  const { before, part, shown, box, isFree, isInColumn } = start;
  const side = isText(start) ? sideOf(part, shown) : 'center';
  if (!isFree || !side) return undefined;
  if (side !== 'center') return { x: /right$/.test(side) ? 1 : 0, ...(before.angle !== 0 && { y: 0.5 }) };
  if (isInColumn) return { x: 0.5 };
  const centre = { x: 0.5, y: 0.5 };
  if (!box || !last?.box || !last.pivot || last.after?.offset !== before.offset) return centre;
  const [from, to, reach] = [middleOf(box), middleOf(last.box), reachOf(last, last.box)];
  const { x, y } = calculateRotate({ x: to.x + reach.x - from.x, y: to.y + reach.y - from.y }, before.angle);
  const pivot = { x: 0.5 + x / box.width, y: 0.5 + y / box.height };
  return Math.hypot(pivot.x - 0.5, pivot.y - 0.5) < 0.1 ? pivot : centre;
}

const staysOnPage = ({ part, pivot, isPinch }: Omit<Sizing, 'first'>) =>
  isPinch && hasWords(part.definition) && pivot !== undefined && pivot.x > 0 && pivot.x < 1;

/** Returns how large a text can become without extending beyond the page. */
function roomOf(sizing: Omit<Sizing, 'first'>, page: Size): Size {
  const { box, pivot: { x } = { x: 0 } } = sizing;
  if (!box || !isText(sizing) || staysOnPage(sizing)) return page;
  const place = box.x + x * box.width;
  const [left, right] = [x > 0 ? place / x : page.width, x < 1 ? (page.width - place) / (1 - x) : page.width];
  return { width: Math.min(left, right, page.width), height: page.height - Math.max(box.y, 0) };
}

/**
 * Whether a text has its width only because its font size was changed, and not because the user set the width. If the
 * edge of the page limited the width, the user may have tried another width and set it back by eye.
 */
function isResultOf({ shown: first, room }: Sizing['first'], { part: { definition }, shown }: Start): boolean {
  const { html = '' } = definition;
  const [free, limited] = [{}, room].map((each) => wordsOfSize(definition, shown.size, first, each));
  if (isColumn(html, first) !== isColumn(html, shown)) return false;
  return (['width', 'height'] as const).every((side) => {
    const tolerance = free[side] > limited[side] ? limited[side] / 20 : 0.01;
    return !shown[side] || Math.abs(shown[side] - limited[side]) < tolerance;
  });
}

/** Starts a change of a size. `last` is the previous change of the same size. */
export function startSizing(start: Start, page: Size, last?: Sizing): Sizing {
  const known = last?.before.definition === start.before.definition ? last : undefined;
  const sizing = { ...start, pivot: pivotOf(start, known) };
  const isFirst = !known || !isResultOf(known.first, start);
  return { ...sizing, first: isFirst ? { shown: start.shown, room: roomOf(sizing, page) } : known.first };
}

/** Returns the lengths of the text that belong to another font size. */
export function wordsIn({ part: { definition }, shown, first }: Sizing, size: number): Values {
  const { width, height } = wordsOfSize(definition, size, first.shown, first.room);
  return { ...wordsOfSize(definition, size, shown), ...(width && { width }), ...(height && { height }) };
}

/** Returns the position of the component, before rotation, now that it has the size of `box`. */
export function placeOf(sizing: Sizing, box: Point & Size, page: Size): Point {
  const [from, to] = [reachOf(sizing, sizing.box!), reachOf(sizing, box)];
  const before = middleOf(sizing.box!);
  const middle = { x: before.x + from.x - to.x, y: before.y + from.y - to.y };
  if (staysOnPage(sizing)) return around(middle, box, page);
  return { x: middle.x - box.width / 2, y: sizing.pivot!.y === undefined ? box.y : middle.y - box.height / 2 };
}
