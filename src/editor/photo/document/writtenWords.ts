/**
 * Fits new words into the place of the old ones. The new words stay on the same paper, don't cover their neighbours,
 * and get a smaller font size if they need more space. The calculation starts from the position and font size that the
 * user chose last, so that the result doesn't depend on what was typed in between.
 */
import { isSame } from '@/templates/plainRecords';

import type { Size } from '../../component';
import { shifted } from '../../workbench/componentEdits';
import {
  columnWidth,
  enlarged,
  isVertical,
  lettersOf,
  placeChanged,
  sideRoom,
  usualAdvance,
} from '../kinds/artText/artText';
import type { ArtTextRecord, ArtTextStyle } from '../kinds/artText/record';
import { sizesOf, withTried } from '../kinds/artText/resizedText';
import { type Box, isApart, seenOf } from './boxes';
import type { PhotoDocument } from './types';

/** The font sizes to try, as fractions of the font size that the user chose. */
const parts = [1, 0.95, 0.9, 0.85, 0.8, 0.75, 0.7];
const smallest = 0.5;
const smallParts = [0.65, 0.6, 0.55, smallest];
const allParts = [...parts, ...smallParts];
/**
 * Even smaller font sizes, for a long sentence that replaces a single large character and would otherwise not fit on
 * the canvas.
 */
const tinyParts = [0.45, 0.4, 0.35, 0.3, 0.25, 0.2, 0.15, 0.1];

/** Boxes thinner than this are ruled lines, which text may cross. A fraction of the canvas's width. */
const thinnest = 1 / 300;

/** The distance by which a text may stick out of its paper or the canvas. */
const slack = ({ style }: ArtTextRecord) => 0.1 * style.fontSize;

const isWithin = (box: Box, { x, y, width, height }: Box, more: number) =>
  box.x >= x - more &&
  box.y >= y - more &&
  box.x + box.width <= x + width + more &&
  box.y + box.height <= y + height + more;

/** The text as it was when the user last chose its size, but at its current position. */
function chosen(text: ArtTextRecord): ArtTextRecord {
  const { data, position, style } = text;
  const { fitted } = data;
  if (!fitted || !position || !isSame(fitted.style, sizesOf(style))) return text;
  const { before } = fitted;
  const moved = (side: 'x' | 'y') => before.position[side] + (position[side] - fitted.position[side]);
  return {
    ...text,
    data: { ...data, text: before.text },
    position: { x: moved('x'), y: moved('y') },
    style: { ...style, width: undefined, letterSpacing: undefined, ...before.style },
  };
}

/** Whether `other` starts right below `text`, and so has to move when `text` gets longer. */
export function isBelow(text: ArtTextRecord, other: ArtTextRecord): boolean {
  const [upper, lower] = [lettersOf(text), lettersOf(other)];
  const gap = (lower.y - upper.y - upper.height) / text.style.fontSize;
  return gap > -0.2 && gap < 2 && lower.x < upper.x + upper.width && upper.x < lower.x + lower.width;
}

export function footOf(text: ArtTextRecord): number {
  const { y, height } = lettersOf(text);
  return y + height;
}

interface Surroundings {
  /** The backgrounds on which the text is placed, such as a sheet of paper. The first is the canvas. */
  papers: Box[];
  neighbours: Box[];
}

function surroundingsOf(text: ArtTextRecord, others: PhotoDocument): Surroundings {
  const home = lettersOf(text);
  const thickness = isVertical(text.style.textAlign) ? 'width' : 'height';
  const boxes = others.components
    .flatMap((other) => seenOf(other, others) ?? [])
    .filter((box) => box[thickness] > thinnest * others.width);
  return {
    papers: [{ ...others, x: 0, y: 0 }, ...boxes.filter((box) => isWithin(home, box, slack(text)))],
    neighbours: boxes.filter((box) => isApart(home, box)),
  };
}

/** The free space between the neighbours of the text's first line or column. */
function gapAround(text: ArtTextRecord, { papers, neighbours }: Surroundings): [start: number, end: number] {
  const [along, length, across, thickness] = isVertical(text.style.textAlign)
    ? (['y', 'height', 'x', 'width'] as const)
    : (['x', 'width', 'y', 'height'] as const);
  const home = lettersOf(text);
  const endOf = (box: Box) => box[along] + box[length];
  const beside = neighbours.filter(
    (box) => box[across] < home[across] + home[thickness] && home[across] < box[across] + box[thickness],
  );
  const before = beside.filter((box) => box[along] < home[along]);
  const after = beside.filter((box) => box[along] > home[along]);
  return [
    Math.max(...papers.map((box) => box[along]), ...before.map(endOf)),
    Math.min(...papers.map(endOf), ...after.map((box) => box[along])),
  ];
}

/** A combination to try: a fraction of the chosen font size, and the width at which lines are wrapped. */
type Trial = readonly [part: number, width?: number];

/**
 * The combinations to try, the best first. A single line is wrapped before it gets very small, unless it names an
 * author.
 */
function trialsFor({ style, signs }: ArtTextRecord, room: number): { usual: Trial[]; last: Trial[] } {
  const whole = (part: number): Trial => [part, style.width];
  const broken = (part: number): Trial => [part, room + part * style.fontSize];
  const either = (part: number) => (style.width ? [whole(part)] : [whole(part), broken(part)]);
  const usual =
    signs && !style.width
      ? [allParts.map(whole), allParts.map(broken)]
      : [parts.map(whole), style.width ? [] : parts.map(broken), smallParts.flatMap(either)];
  return { usual: usual.flat(), last: [smallest, ...tinyParts].flatMap(either) };
}

function written(
  text: ArtTextRecord,
  data: ArtTextRecord['data'],
  canvas: Size,
  change: Partial<ArtTextStyle> = {},
  isAnchored = false,
): ArtTextRecord {
  const changed = { ...text, data, style: { ...text.style, ...change } };
  return { ...changed, position: placeChanged(text, changed, canvas, isAnchored) };
}

/**
 * Writes new words at the font size and position that suit them best. `tail` is how far the author's line extends below
 * the text.
 */
function fitted(text: ArtTextRecord, data: ArtTextRecord['data'], others: PhotoDocument, tail: number): ArtTextRecord {
  const { style } = text;
  const surroundings = surroundingsOf(text, others);
  const { papers, neighbours } = surroundings;
  const hasColumns = isVertical(style.textAlign);
  const [start, end] = gapAround(text, surroundings);
  const room = (end - lettersOf(text)[hasColumns ? 'y' : 'x']) / (hasColumns ? usualAdvance.character : 1);

  function smaller([part, width]: Trial, isAnchored = false): ArtTextRecord {
    return inSameRow(text, written(text, data, others, { ...enlarged(style, part), width }, isAnchored));
  }
  /** Wraps the lines of a text so that it fits between the components beside it. */
  function narrower([part, width = 0]: Trial): ArtTextRecord {
    const gap = end - start - style.fontSize;
    const changed = smaller([part, Math.min(gap + part * style.fontSize, width)]);
    const letters = lettersOf(changed);
    const right = inward(letters.x, letters.width, start + style.fontSize / 2, gap);
    return shifted(changed, right, inward(letters.y, letters.height, slack(text), others.height - 2 * slack(text)), 0);
  }

  const reachOf = (changed: ArtTextRecord): Box => {
    const letters = lettersOf(changed);
    return { ...letters, height: letters.height + tail };
  };
  const [canvas] = papers;
  const isOnCanvas = (changed: ArtTextRecord) => isWithin(reachOf(changed), canvas, slack(changed));
  const isOnPaper = (changed: ArtTextRecord) =>
    papers.every((paper) => isWithin(reachOf(changed), paper, slack(changed)));
  const isFree = (changed: ArtTextRecord) =>
    isOnPaper(changed) && neighbours.every((box) => isApart(reachOf(changed), box));

  const { usual, last } = trialsFor(text, room);
  function find(change: (trial: Trial) => ArtTextRecord, suits = isFree, trials = usual): ArtTextRecord | undefined {
    for (const trial of trials) {
      const changed = change(trial);
      if (suits(changed)) return changed;
    }
    return undefined;
  }
  return (
    find((trial) => smaller(trial, true)) ??
    find(smaller) ??
    (style.width && !hasColumns ? find(narrower) : undefined) ??
    find(smaller, isOnPaper) ??
    find((trial) => ontoCanvas(smaller(trial), others), isOnCanvas, last) ??
    smaller(last[0])
  );
}

/**
 * Aligns text in a smaller font size with the start or end of the original text, and a single line with the vertical
 * centre of its row.
 */
function inSameRow(before: ArtTextRecord, text: ArtTextRecord): ArtTextRecord {
  const { fontSize, textAlign } = before.style;
  const part = text.style.fontSize / fontSize;
  const hasColumns = isVertical(textAlign);
  const towards = textAlign === 'center' ? 0 : textAlign?.endsWith('right') ? -1 : 1;
  const aside = towards * (1 - part) * (hasColumns ? (columnWidth(before.style) - fontSize) / 2 : sideRoom * fontSize);
  const [home, letters] = [lettersOf(before), lettersOf(text)];
  const isRow = part < 1 && !hasColumns && home.height === fontSize && letters.height === text.style.fontSize;
  return shifted(text, aside, isRow ? home.y + home.height / 2 - letters.y - letters.height / 2 : 0, 0);
}

/** The shift that moves a span of `length` from `start` into the space that begins at `from` and is `room` long. */
const inward = (start: number, length: number, from: number, room: number) =>
  Math.max(Math.min(start, from + room - length), from) - start;

function ontoCanvas(text: ArtTextRecord, canvas: Size): ArtTextRecord {
  const { x, y, width, height } = lettersOf(text);
  return shifted(text, inward(x, width, 0, canvas.width), inward(y, height, 0, canvas.height), 0);
}

/**
 * Whether new words that need no more space than the old ones can stay in place. They may stick out of the canvas if no
 * less of them is visible than before.
 */
function isInPlace(letters: Box, home: Box, before: Box, canvas: Size): boolean {
  const seen = (start: number, length: number, room: number) =>
    Math.max(Math.min(start + length, room) - Math.max(start, 0), 0) / length;
  const share = ({ x, y, width, height }: Box) => seen(x, width, canvas.width) * seen(y, height, canvas.height);
  return isWithin(letters, home, 1) && share(letters) > Math.max(share(home) - 0.01, share(before) - 0.01, 0);
}

/** Replaces the words of a text. `line` is the text that names its author. */
export function withWords(
  old: ArtTextRecord,
  words: ArtTextRecord['data'],
  document: PhotoDocument,
  line?: ArtTextRecord,
): ArtTextRecord {
  // The size and the position are calculated with full lines, which need the most space.
  const text = { ...old, style: { ...old.style, isWrappedEarly: undefined } };
  const finished = (changed: ArtTextRecord) =>
    withTried(old, { ...changed, style: { ...changed.style, isWrappedEarly: true } }, document);

  const first = chosen(text);
  const { position, style } = first;
  const data = { ...text.data, ...words };
  if (!position || position.bottom != null || text.rotate || !words.text)
    return finished(written(first, data, document));

  const lowest = line?.data.text && isBelow(text, line) ? line : text;
  const others = document.components.filter((other) => other && other.id !== text.id && other.id !== lowest.id);
  const there = written(first, data, document, {}, true);
  const changed = isInPlace(lettersOf(there), lettersOf(first), lettersOf(text), document)
    ? there
    : fitted(ontoCanvas(first, document), data, { ...document, components: others }, footOf(lowest) - footOf(text));
  const before = { text: first.data.text, position, style: sizesOf(style) };
  const note = { before, position: changed.position!, style: sizesOf(changed.style) };
  return finished({ ...changed, data: { ...data, fitted: note } });
}
