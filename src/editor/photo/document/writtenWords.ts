/**
 * Where new words go that come in the place of others. They stay on their paper and off what is beside them, and are
 * smaller where they would need more room. They are reckoned from where the text stood when somebody last chose its
 * place and size, whatever was written since.
 */
import { isSame } from '@/templates/plainRecords';

import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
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
import { isApart, seenOf } from './freePlace';
import type { DocumentComponent, PhotoDocument } from './types';

type Box = Point & Size;

/** Of the chosen size. */
const parts = [1, 0.95, 0.9, 0.85, 0.8, 0.75, 0.7];
const smallParts = [0.65, 0.6, 0.55, 0.5];

/** Ruled lines are no thicker, as a part of the canvas's width. Further lines or columns of words may cross them. */
const thinnest = 1 / 300;

/** What doesn't matter yet. */
const slack = ({ style }: ArtTextRecord) => 0.1 * style.fontSize;

const isWithin = (box: Box, { x, y, width, height }: Box, more: number) =>
  box.x >= x - more &&
  box.y >= y - more &&
  box.x + box.width <= x + width + more &&
  box.y + box.height <= y + height + more;

const sizesOf = ({ fontSize, width, letterSpacing, lineHeight, textAlign }: ArtTextStyle) => ({
  fontSize,
  width,
  letterSpacing,
  lineHeight,
  textAlign,
});

/** The text as it was when somebody last chose its size, in the place to which it has been moved since. */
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

/** Whether the other text stands right below, and so goes down with the end of this one. */
export function isBelow(text: ArtTextRecord, other: ArtTextRecord): boolean {
  const [upper, lower] = [lettersOf(text), lettersOf(other)];
  const gap = (lower.y - upper.y - upper.height) / text.style.fontSize;
  return gap > -0.2 && gap < 2 && lower.x < upper.x + upper.width && upper.x < lower.x + lower.width;
}

interface Surroundings {
  /** On which the words lie. */
  papers: Box[];
  neighbours: Box[];
}

function around(home: Box, text: ArtTextRecord, document: PhotoDocument, line?: ArtTextRecord): Surroundings {
  const thickness = isVertical(text.style.textAlign) ? 'width' : 'height';
  const isOther = (component: DocumentComponent | null) =>
    component?.id !== text.id && (!line || component?.id !== line.id);
  const others = document.components.flatMap((other) => {
    const box = isOther(other) ? seenOf(other, document) : undefined;
    return box && box[thickness] > thinnest * document.width ? [box] : [];
  });
  const papers = [{ ...document, x: 0, y: 0 }, ...others].filter((box) => isWithin(home, box, slack(text)));
  return { papers, neighbours: others.filter((box) => isApart(home, box)) };
}

/** How long a line, or a column, can be that begins where the first one does. */
function roomAhead(home: Box, { papers, neighbours }: Surroundings, hasColumns: boolean): number {
  const [along, across] = hasColumns ? (['y', 'x'] as const) : (['x', 'y'] as const);
  const endOf = (box: Box, axis: 'x' | 'y') => box[axis] + (axis === 'x' ? box.width : box.height);
  const ahead = neighbours.filter(
    (box) => box[along] > home[along] && box[across] < endOf(home, across) && home[across] < endOf(box, across),
  );
  return Math.min(...papers.map((box) => endOf(box, along)), ...ahead.map((box) => box[along])) - home[along];
}

/** The text with other words. `line`: that of its author. */
export function withWords(
  text: ArtTextRecord,
  words: ArtTextRecord['data'],
  document: PhotoDocument,
  line?: ArtTextRecord,
): ArtTextRecord {
  const first = chosen(text);
  const { position, style } = first;
  const written = (change: Partial<ArtTextStyle> = {}, isAnchored = false): ArtTextRecord => {
    const changed = { ...first, data: { ...text.data, ...words }, style: { ...style, ...change } };
    return { ...changed, position: placeChanged(first, changed, document, isAnchored) };
  };
  if (!position || position.bottom != null || text.rotate || !words.text) return written();

  const { fontSize, textAlign } = style;
  const hasColumns = isVertical(textAlign);
  const home = lettersOf(first);
  const below = line?.data.text && isBelow(text, line) ? line : undefined;
  const surroundings = around(home, first, document, below);
  const foot = ({ y, height }: Box) => y + height;
  const tail = below ? foot(lettersOf(below)) - foot(lettersOf(text)) : 0;

  function smaller(part: number, width: number | undefined, isAnchored: boolean): ArtTextRecord {
    const changed = written({ ...enlarged(style, part), width }, isAnchored);
    const [place, letters] = [changed.position!, lettersOf(changed)];
    // Its letters begin, or end, where the larger ones did, and a line stays in its row.
    const towards = textAlign === 'center' ? 0 : textAlign?.endsWith('right') ? -1 : 1;
    const aside = towards * (1 - part) * (hasColumns ? (columnWidth(style) - fontSize) / 2 : sideRoom * fontSize);
    const isRow = part < 1 && !hasColumns && home.height === fontSize && letters.height === changed.style.fontSize;
    const down = isRow ? home.y + home.height / 2 - letters.y - letters.height / 2 : 0;
    return { ...changed, position: { x: place.x + aside, y: place.y + down } };
  }

  const room = roomAhead(home, surroundings, hasColumns) / (hasColumns ? usualAdvance.character : 1);
  const whole = (part: number) => [part, style.width] as const;
  const broken = (part: number) => [part, room + part * fontSize] as const;
  const all = [...parts, ...smallParts];
  /** The best first. One line is broken rather than become very small, unless it is a name. */
  const sizes = style.width
    ? all.map(whole)
    : text.signs
      ? [...all.map(whole), ...all.map(broken)]
      : [...parts.map(whole), ...parts.map(broken), ...smallParts.flatMap((part) => [whole(part), broken(part)])];
  function reach(changed: ArtTextRecord): Box {
    const letters = lettersOf(changed);
    return { ...letters, height: letters.height + tail };
  }
  const isOnPaper = (changed: ArtTextRecord) =>
    surroundings.papers.every((paper) => isWithin(reach(changed), paper, slack(first)));
  const isFree = (changed: ArtTextRecord) => surroundings.neighbours.every((box) => isApart(reach(changed), box));
  function find(isAnchored: boolean, suits = isFree): ArtTextRecord | undefined {
    for (const [part, width] of sizes) {
      const changed = smaller(part, width, isAnchored);
      if (isOnPaper(changed) && suits(changed)) return changed;
    }
    return undefined;
  }
  const fitted =
    find(true) ?? find(false) ?? find(false, () => true) ?? smaller(smallParts.at(-1)!, style.width, false);
  const before = { text: first.data.text, position, style: sizesOf(style) };
  return {
    ...fitted,
    data: { ...fitted.data, fitted: { before, position: fitted.position!, style: sizesOf(fitted.style) } },
  };
}
