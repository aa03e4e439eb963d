/**
 * Calculates where a component lies after its size has changed, and how wide a text becomes. Users who go back to a
 * former size get the former position and width again, also after several changes.
 */
import type { Viewbox } from '@/api/catalogue';
import type { MarkupNode } from '@/templates/markup/tree';

import type { Size } from '../component';
import { around, wayToPage } from '../layout/boxGeometry';
import { calculateRotate, type Point } from '../layout/rotation';
import type { MarkupDocument, PlacedComponent, Values } from './document';
import { hasWords, wordsOfSize } from './edits';
import { drawnScale } from './elements';
import { isColumn } from './fittedWords';
import { boxOf } from './layers';

/** What a slider has done to an element. */
export interface Outcome {
  /** The part of the page that the element takes up since. */
  seen: Point & Size;
  isKeptWhole: boolean;
  /** How far the element was moved to keep it on the page. */
  inward: Point;
}

interface Start {
  /** The component at the last undo step. */
  before: PlacedComponent;
  /** The part that gets another size: the component itself, or a text within its drawing. */
  part: PlacedComponent;
  /** The values of this part at the last undo step. */
  shown: Values;
  /** The component's position and size at the last undo step, before rotation. Undefined if they aren't known. */
  measured?: Point & Size;
  /** The part of the page that the component took up then. */
  seen?: Point & Size;
  /** What the slider had done to the component before, unless it has been moved since. */
  outcome?: Outcome;
  /** Whether the component can stay in place. Otherwise the layout determines where it lies. */
  isFree: boolean;
  /** Whether the components above and below make room for the component. */
  isInColumn: boolean;
  /** Whether the user pinches the component. Centred texts then move away from the edges of the page. */
  isPinch: boolean;
}

/** A change of a component's size by a slider or a pinch, with all its previews. */
export interface Sizing extends Start {
  /** The initial position and size of the component's drawing, without a move that only kept it on the page. */
  box?: Point & Size;
  /** Whether the component is an element that lies completely on the page. It then stays there. */
  isKeptWhole: boolean;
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
const moved = <Box extends Point>(box: Box, { x, y }: Point, by = 1): Box => ({
  ...box,
  x: box.x + by * x,
  y: box.y + by * y,
});

/**
 * Returns the position and size of an element's drawing, before rotation. At a scale of 1, the layout makes an element
 * only as wide as its contents, and at any other scale as wide as its drawing was designed (`Fitted` in `PlacedFrame`).
 */
function drawingBox(component: PlacedComponent, box: Point & Size): Point & Size {
  const { viewbox } = component.definition;
  if (!component.isElement || !viewbox?.width || !viewbox.height) return box;
  const [width, height] = [viewbox.width, viewbox.height].map((side) => side * drawnScale(component));
  const beyond = { x: (width - box.width) / 2, y: (height - box.height) / 2 };
  const middle = moved(middleOf(box), calculateRotate(beyond, -component.angle));
  return { x: middle.x - width / 2, y: middle.y - height / 2, width, height };
}

/**
 * Texts keep the side that they are aligned to, and everything else keeps its centre. If another control, such as the
 * font, has changed the height slightly since the last change of the size, the centre from before that still counts.
 * Otherwise the component wouldn't return to its former position.
 */
function pivotOf(start: Omit<Sizing, 'first'>, last?: Sizing): Sizing['pivot'] {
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

const hasSameSize = (one: Size, other: Size): boolean =>
  Math.hypot(one.width - other.width, one.height - other.height) < 0.5;

/**
 * Whether an element has to stay on the page, because it lies there completely. If only the slider has changed it, what
 * it was before the slider was first moved still counts.
 */
function staysWhole({ before, seen, outcome, isFree, isPinch }: Start, page: Size): boolean {
  if (!seen || !before.isElement || !isFree || isPinch) return false;
  if (outcome && hasSameSize(outcome.seen, seen)) return outcome.isKeptWhole;
  const { x, y } = wayToPage(seen, page);
  return x === 0 && y === 0;
}

/** Starts a change of a size. `last` is the previous change of the same size. */
export function startSizing(start: Start, page: Size, last?: Sizing): Sizing {
  const { before, measured, outcome, isPinch } = start;
  const known = last?.before.definition === before.definition ? last : undefined;
  const isKeptWhole = staysWhole(start, page);
  const drawing = measured && (isPinch ? measured : drawingBox(before, measured));
  const box = drawing && outcome && isKeptWhole ? moved(drawing, outcome.inward, -1) : drawing;
  const placed = { ...start, box, isKeptWhole };
  // A component that was moved to stay on the page, but needn't stay there any more, grows from where it is now.
  const isElsewhere = !isKeptWhole && Boolean(outcome?.inward.x || outcome?.inward.y);
  const sizing = { ...placed, pivot: pivotOf(placed, isElsewhere ? undefined : known) };
  const isFirst = !known || !isResultOf(known.first, start);
  return { ...sizing, first: isFirst ? { shown: start.shown, room: roomOf(sizing, page) } : known.first };
}

/** Returns the lengths of the text that belong to another font size. */
export function wordsIn({ part: { definition }, shown, first }: Sizing, size: number): Values {
  const { width, height } = wordsOfSize(definition, size, first.shown, first.room);
  return { ...wordsOfSize(definition, size, shown), ...(width && { width }), ...(height && { height }) };
}

/** Returns the position of the component, before rotation, now that it has the size of `box`. */
function placeOf(sizing: Sizing, box: Point & Size, page: Size): Point {
  const [from, to] = [reachOf(sizing, sizing.box!), reachOf(sizing, box)];
  const before = middleOf(sizing.box!);
  const middle = { x: before.x + from.x - to.x, y: before.y + from.y - to.y };
  if (staysOnPage(sizing)) return around(middle, box, page);
  return { x: middle.x - box.width / 2, y: sizing.pivot!.y === undefined ? box.y : middle.y - box.height / 2 };
}

/**
 * Returns how far a component has to move to stay on the page. Users can make the lines of a text much longer than its
 * words. The words then stay where they are.
 */
function inwardOf(sizing: Sizing, seen: Point & Size, page: Size): Point {
  const { before, part, shown, isKeptWhole } = sizing;
  const { data = {}, html = '' } = part.definition;
  const way = isKeptWhole ? wayToPage(seen, page) : { x: 0, y: 0 };
  const hasLines = isText(sizing) && before.angle === 0 && ('width' in data || 'height' in data);
  return hasLines ? { ...way, [isColumn(html, shown) ? 'y' : 'x']: 0 } : way;
}

/**
 * Returns how far the component has to move now that it has another size. `measured` is its current position and size,
 * `seen` the part of the page that it takes up, and `outcome` what the slider has done to it before. Returns undefined if
 * nothing has to change.
 */
export function moveOf(
  sizing: Sizing,
  component: PlacedComponent,
  { measured, seen = measured, outcome }: Pick<Start, 'seen' | 'outcome'> & { measured: Point & Size },
  page: Size,
): { move: Point; outcome?: Outcome } | undefined {
  const { isPinch, isKeptWhole } = sizing;
  const drawing = isPinch ? measured : drawingBox(component, measured);
  const held = (isKeptWhole && outcome?.inward) || { x: 0, y: 0 };
  const place = placeOf(sizing, moved(drawing, held, -1), page);
  const free = moved(place, drawing, -1);
  const inward = inwardOf(sizing, moved(seen, free), page);
  const move = moved(free, inward);
  const isNew = component.isElement && !isPinch && !(outcome && hasSameSize(outcome.seen, seen));
  if (Math.hypot(move.x, move.y) < 0.05 && !isNew) return undefined;
  return { move, ...(!isPinch && { outcome: { seen: moved(seen, move), isKeptWhole, inward } }) };
}
