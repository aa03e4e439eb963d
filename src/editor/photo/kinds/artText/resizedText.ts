/**
 * Changes the size, the spacing and the alignment of a text. The result is calculated from the text as it was before the
 * user tried other values, not from the last result, which may have been moved or wrapped to fit on the canvas. So the
 * text returns to its place and its lines when the user sets the old values again.
 */
import { visibleText } from '@/services/characters';
import { isSame } from '@/templates/plainRecords';

import type { EditorDocument, Size } from '../../../component';
import { keptInSight, keptOnCanvas } from '../../../layout/boxGeometry';
import { divideLengths } from '../../../layout/lengths';
import type { Point } from '../../../layout/rotation';
import type { FieldEdits } from '../../../workbench/useComponentEdits';
import {
  advanceOf,
  enlarged,
  fittedWhenTurned,
  isVertical,
  lettersOf,
  placeChanged,
  sideOf,
  sideRoom,
  textSize,
  topRoom,
  usualAdvance,
  widthOf,
} from './artText';
import type { ArtTextRecord, ArtTextStyle, Sizes, Start, Tried } from './record';

export const sizesOf = ({ fontSize, width, letterSpacing, lineHeight, textAlign }: ArtTextStyle): Sizes => ({
  fontSize,
  width,
  letterSpacing,
  lineHeight,
  textAlign,
});

const withSizes = (text: ArtTextRecord, sizes: Sizes): ArtTextRecord => ({
  ...text,
  style: { ...text.style, ...sizesOf(sizes) },
});

const scaled = (sizes: Sizes, factor: number): Sizes => ({ ...sizes, ...enlarged(sizes, factor) });

/**
 * The size of a text's box, and the place of its characters across the canvas. Lines can need a little more space than
 * the width at which they are wrapped.
 */
function measured(text: ArtTextRecord): Size & { left: number; right: number } {
  const [size, letters] = [textSize(text), lettersOf(text)];
  const lines = isVertical(text.style.textAlign) ? 0 : letters.width + 2 * sideRoom * text.style.fontSize;
  const width = Math.max(size.width, lines);
  const left = letters.x + sideOf(text.style) * (width - size.width);
  return { width, height: size.height, left, right: left + letters.width };
}

const startOf = (text: ArtTextRecord): Start => ({
  position: text.position,
  style: sizesOf(text.style),
  ...measured(text),
});

/** Documents from other apps write "vertical-left" instead of "vertical_left". */
const alignOf = ({ textAlign = 'left' }: Sizes) => textAlign.replace('-', '_');

const startIn = (starts: Start[], sizes: Sizes) => starts.find(({ style }) => alignOf(style) === alignOf(sizes));

/** Whether two records have the same values, apart from rounding errors. A missing number counts as 0. */
const isAlike = (one: object = {}, other: object = {}): boolean =>
  Object.keys({ ...one, ...other }).every((key) => {
    const [first = 0, second = 0] = [one, other].map((record) => (record as Record<string, unknown>)[key]);
    return first === second || Math.abs(Number(first) - Number(second)) < 0.001;
  });

/**
 * How much longer than the canvas the lines may become if their characters still fit. The size slider can't be set back
 * exactly, and paragraphs that fill the photo must keep their line breaks then.
 */
const slack = 1.1;

/** Shortens the lines of a text that has become too large for the canvas. */
function wrapped(sizes: Sizes, start: Start, canvas: Size): Sizes {
  const { width, fontSize, textAlign, letterSpacing } = sizes;
  if (!width) return sizes;
  const spacing = letterSpacing || usualAdvance.character;
  const [side, room] = isVertical(textAlign)
    ? [canvas.height, (canvas.height - (topRoom + 1 - spacing) * fontSize) / usualAdvance.character]
    : [canvas.width, canvas.width];
  /** At this width, the characters of a whole line reach from one edge of the canvas to the other. */
  const full = room + advanceOf(sizes);
  const first = start.style.width ?? 0;
  if (width <= Math.min(full, slack * first)) return sizes;
  return { ...sizes, width: Math.min(width, Math.max(Math.min(side, full), first)) };
}

/**
 * Lays out a text in other sizes. It keeps the side that it is aligned to, and its top. In the lower half of the canvas,
 * new lines and larger spacing make it grow upwards, because there may be another text below it.
 */
function laidOut(text: ArtTextRecord, sizes: Sizes, start: Start, canvas: Size, inSight: number): ArtTextRecord {
  const after = withSizes(text, wrapped(sizes, start, canvas));
  const { position, width, height, left, right, style } = start;
  if (!position || position.bottom != null) return { ...after, position };

  const heightOf = (changed: Sizes) => textSize(withSizes(after, changed)).height;
  const { lineHeight, letterSpacing } = scaled(style, sizes.fontSize / style.fontSize);
  const size = measured(after);
  const grown = heightOf(style) - height + size.height - heightOf({ ...after.style, lineHeight, letterSpacing });
  const isLow = !isVertical(sizes.textAlign) && 2 * position.y + height > canvas.height;
  const x = position.x + sideOf(sizes) * (width - size.width);
  const y = position.y - (isLow ? grown : 0);

  // The box can be much wider than the characters, so only these have to stay on the canvas.
  const letters = measured({ ...after, position: { x, y } });
  const length = letters.right - letters.left;
  const [least, most] = [Math.min(0, canvas.width - length), Math.max(0, canvas.width - length)];
  const aside = Math.min(Math.max(letters.left, Math.min(least, left)), Math.max(most, right - length)) - letters.left;
  const span = { start: position.y + topRoom * (style.fontSize - sizes.fontSize), end: position.y + height };
  const place = { x: x + aside, y: keptOnCanvas(y, size.height, span, canvas.height) };
  return { ...after, position: keptInSight(place, textSize(after), canvas, inSight, text.rotate) };
}

/** The box around the characters of a text. */
type Letters = Point & Size;

/** A page, or only its size if the text is alone on it. */
type Page = Size & Partial<Pick<EditorDocument, 'components'>>;

/** Records never change, so a slider that moves measures the other texts only once. */
const knownLetters = new WeakMap<object, Letters>();

function knownLettersOf(text: ArtTextRecord): Letters {
  const letters = knownLetters.get(text) ?? lettersOf(text);
  knownLetters.set(text, letters);
  return letters;
}

/** The characters of the other texts on a page, which a text must not cover when it grows. */
const lettersBeside = ({ components = [] }: Page, id: string): Letters[] =>
  components.flatMap((other) => {
    const isSeen = other?.type === 'art-text' && other.id !== id && visibleText(other.data.text ?? '');
    const isPlaced = other?.position && other.position.bottom == null && !other.rotate;
    return isSeen && isPlaced ? [knownLettersOf(other as ArtTextRecord)] : [];
  });

const footOf = ({ y, height }: Letters) => y + height;

/**
 * How far a text that has grown has to move up so that its characters stay a quarter of a character away from the next
 * text below. It moves at most up to the next text above or the edge of the canvas. `home` is the text before it grew,
 * `now` the text before this change, which has been moved up by `raised`.
 */
function riseOf(
  text: ArtTextRecord,
  beside: Letters[],
  home: ArtTextRecord,
  now: ArtTextRecord = home,
  raised = 0,
): number {
  if (text.rotate || !text.position || text.position.bottom != null) return 0;
  const first = lettersOf(home);
  const inColumn = (letters: Letters) =>
    beside.filter(({ x, width }) => x < letters.x + letters.width && letters.x < x + width);
  function wayUp(letters: Letters, gap: number): number {
    const near = inColumn(letters);
    const above = Math.max(0, ...near.map(footOf).filter((foot) => foot <= first.y));
    const below = Math.min(...near.map(({ y }) => y).filter((y) => y >= footOf(first)));
    const least = Math.min(gap, below - footOf(first));
    return Math.max(Math.min(footOf(letters) + least - below, letters.y - above), 0);
  }
  const way = wayUp(lettersOf(text), text.style.fontSize / 4);
  // If texts cover each other although they don't have to, the user has put them there, and they stay as they are.
  const isCovering = inColumn(first).some((other) => first.y < footOf(other) && other.y < footOf(first));
  return isCovering || wayUp(lettersOf(now), 0) > 1 ? Math.min(way, raised) : way;
}

const raisedBy = (text: ArtTextRecord, rise = 0): ArtTextRecord =>
  rise ? { ...text, position: { ...text.position!, y: text.position!.y - rise } } : text;

/** What the user has tried. Positions and sizes that no longer match the text are replaced by those it has now. */
function triedOf(text: ArtTextRecord, canvas: Size, least = 0): Tried {
  const own = sizesOf(text.style);
  const { tried } = text.data;
  if (!tried) return { sizes: [own], starts: [startOf(text)] };
  // A larger photo scales the whole document.
  const factor = own.fontSize / tried.sizes[0].fontSize;
  const [now, ...other] = tried.sizes.map((sizes) => scaled(sizes, factor));
  const starts = tried.starts.map((start) => ({
    ...divideLengths(start, 1 / factor),
    style: scaled(start.style, factor),
  }));
  const start = startIn(starts, own);
  const raised = tried.raised && tried.raised * factor;
  const expected = start && raisedBy(laidOut(text, now, start, canvas, least), raised);
  const isSized = expected !== undefined && isAlike(sizesOf(expected.style), own);
  const isPlaced = isSized && isAlike(expected.position, text.position);
  return {
    sizes: [isSized ? now : own, ...other],
    ...(isPlaced ? { starts, raised } : { starts: [startOf(text)] }),
  };
}

/**
 * Keeps what the user has tried when new words have moved a text or changed its size. In other alignments, the text still
 * starts from its old places.
 */
export function withTried(text: ArtTextRecord, rewritten: ArtTextRecord, canvas: Size): ArtTextRecord {
  if (!text.data.tried) return rewritten;
  const [before, after] = [text, rewritten].map((each) => triedOf(each, canvas));
  const old = startIn(before.starts, text.style);
  const tried = {
    ...after,
    sizes: [after.sizes[0], ...before.sizes.slice(1)],
    starts: [startIn(after.starts, text.style)!, ...before.starts.filter((start) => start !== old)],
  };
  return { ...rewritten, data: { ...rewritten.data, tried } };
}

/**
 * Where a text starts from in an alignment that it hasn't had yet: the place where it is now. Text that changes between
 * horizontal and vertical shrinks if it doesn't fit on the canvas. `before` is the text in the size that it had first.
 */
function startFrom(text: ArtTextRecord, sizes: Sizes, before: ArtTextRecord, canvas: Size, beside: Letters[]): Start {
  const first = measured(before);
  // Text that has become wider than the canvas must return onto it when it gets smaller.
  const inside = (start: Start): Start => ({
    ...start,
    left: Math.max(start.left, Math.min(first.left, 0)),
    right: Math.min(start.right, Math.max(first.right, canvas.width)),
  });
  if (isVertical(sizes.textAlign) !== isVertical(text.style.textAlign)) {
    const turned = withSizes(text, sizes);
    const fitted = { ...turned, style: { ...turned.style, ...fittedWhenTurned(text, turned, canvas) } };
    const place = placeChanged(text, fitted, canvas);
    const top = Math.min(before.position?.y ?? 0, 0);
    const rise = riseOf({ ...fitted, position: place }, beside, before);
    return inside(startOf({ ...fitted, position: place && { ...place, y: Math.max(place.y - rise, top) } }));
  }
  const { position, style } = before;
  // A box as wide as the canvas can stick out of it, although the characters don't. Centred lines then stand in the
  // middle of the canvas. The size slider can't be set exactly, so the box may be one character narrower.
  const isWhole = !text.rotate && (text.style.width ?? 0) + text.style.fontSize > canvas.width;
  const kept = (text.position?.x ?? 0) + sideOf(sizes) * (measured(text).width - first.width);
  const { textAlign } = sizes;
  const x = isWhole && textAlign === 'center' ? (canvas.width - first.width) / 2 : kept;
  return inside(startOf({ ...before, position: position && { ...position, x }, style: { ...style, textAlign } }));
}

/** The sizes after a change that keeps the direction of the text. `start` has the sizes before the first change. */
function chosen(text: ArtTextRecord, now: Sizes, change: Partial<ArtTextStyle>, { style }: Start): Sizes {
  if (change.fontSize) return scaled(now, change.fontSize / now.fontSize);
  const next = sizesOf({ ...now, ...change });
  if (change.width === undefined)
    // Columns get longer with the spacing, so that they contain as many characters as before.
    return isVertical(now.textAlign) && next.width
      ? { ...next, width: (next.width * advanceOf(next)) / advanceOf(now) }
      : next;
  // The slider can't be set back exactly, and a line must not break because it is a few pixels too short.
  const first = scaled(style, now.fontSize / style.fontSize);
  const isFirst = (width: number) => Math.abs(width - widthOf(withSizes(text, first))) < advanceOf(now) / 2;
  const isBack = isFirst(change.width) && (!isFirst(widthOf(text)) || (first.width && !text.style.width));
  return isBack ? { ...next, width: first.width } : next;
}

/** By how much a text has to shrink that was rewritten or enlarged in the other direction and no longer fits here. */
function fitting(text: ArtTextRecord, start: Start, canvas: Size): number {
  const { left, right, height } = measured(text);
  const [across, down] = [Math.max(canvas.width, start.width), Math.max(canvas.height, start.height)];
  return Math.min(1, across / (right - left), down / height);
}

/**
 * Changes the style of a text, and moves the text if its size changes. At least `inSight` pixels of it stay on the canvas.
 * Where it would cover the next text below, it grows upwards.
 */
export function restyled(
  text: ArtTextRecord,
  change: Partial<ArtTextStyle>,
  canvas: Page,
  inSight: number,
): FieldEdits<ArtTextRecord> {
  const place = ({ position }: ArtTextRecord) => position && { position };
  const [own, given] = [text.style, { ...text.style, ...change }].map(sizesOf);
  if (isSame(given, own)) return { style: change, ...place(text) };

  const beside = lettersBeside(canvas, text.id);
  const { sizes, starts, raised = 0 } = triedOf(text, canvas, inSight);
  const [now, other] = sizes;
  const isTurned = isVertical(given.textAlign) !== isVertical(own.textAlign);
  const turned = { ...(other ?? { ...given, width: now.width }), textAlign: given.textAlign };

  const known = startIn(starts, given);
  const first = startIn(starts, own)!;
  const start = known ?? startFrom(text, turned, laidOut(text, first.style, first, canvas, inSight), canvas, beside);
  const layOut = (next: Sizes) => laidOut(text, next, start, canvas, inSight);

  function wanted(): Sizes {
    if (!isTurned) return chosen(text, now, change, start);
    return known ? scaled(turned, fitting(layOut(turned), start, canvas)) : start.style;
  }
  const next = wanted();
  const after = layOut(isAlike(next, start.style) ? start.style : next);
  const others = isTurned ? [now] : sizes.slice(1).map((each) => scaled(each, next.fontSize / now.fontSize));

  const home = { ...withSizes(text, start.style), position: start.position };
  const way = isTurned ? riseOf(after, beside, home) : riseOf(after, beside, home, text, raised);
  // In another alignment, lines stay at their height.
  const rise = change.textAlign && !isTurned ? Math.max(way, raised) : way;
  return {
    style: { ...change, ...sizesOf(after.style) },
    ...place(raisedBy(after, rise)),
    data: {
      tried: { sizes: [next, ...others], starts: known ? starts : [...starts, start], ...(rise && { raised: rise }) },
    },
  };
}
