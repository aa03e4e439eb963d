/**
 * Reads the CSS styles of a notice's elements, as far as phones can render them. Ignores styles that would move, hide
 * or cut off text.
 */
import type { TextStyle, ViewStyle } from 'react-native';

import type { MarkupElement } from '@/templates/markup/tree';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { mixedWith, readableOn, type Rgb } from './readable';

export type Attributes = Record<string, string>;

/** The styles that text inherits from the elements around it. */
export interface Look {
  size: number;
  /** The line height, as a multiple of the font size. */
  lineHeight: number;
  color?: string;
  /** The background colour of the text itself, such as a highlight. */
  background?: string;
  /** The colour of the box behind the text. Undefined if the text is directly on the page. */
  ground?: Rgb;
  isBold?: boolean;
  isItalic?: boolean;
  isUnderlined?: boolean;
  isStruck?: boolean;
  align?: TextStyle['textAlign'];
  /** The indentation of a paragraph's first line, in characters. */
  indent?: number;
  keepsSpaces?: boolean;
  link?: Attributes;
  /** Whether the text uses the font Wingdings, which phones lack. Its characters are then shown as bullets. */
  isOfBullets?: boolean;
  /** The borders and padding of the button that contains the text. */
  frame?: ViewStyle;
  /** Returns the marker of the next item in the list. */
  marker?: () => string;
}

export const pageLook: Look = { size: 16, lineHeight: 1.625 };

/** The default styles of HTML elements. */
const usual = new Map(
  [
    ['b strong h4 h5 h6', 'font-weight: bold'],
    ['h1', 'font-size: 22px; font-weight: bold'],
    ['h2', 'font-size: 20px; font-weight: bold'],
    ['h3', 'font-size: 18px; font-weight: bold'],
    ['th', 'font-weight: bold; text-align: center'],
    ['i em', 'font-style: italic'],
    ['u ins', 'text-decoration: underline'],
    ['s strike del', 'text-decoration: line-through'],
    ['mark', 'background: #ff0; color: #000'],
    ['big', 'font-size: 1.2em'],
    ['small', 'font-size: 0.8em'],
    ['sub sup', 'font-size: 0.75em'],
    ['center', 'text-align: center'],
    ['pre', 'white-space: pre'],
    ['blockquote', 'border-left: 3px solid #555; padding-left: 12px'],
    ['hr', 'border-top: 1px solid #555; margin: 12px 0'],
  ].flatMap(([tags, style]) => tags.split(' ').map((tag) => [tag, style])),
);

const oldSizes = [10, 13, 16, 18, 24, 32, 48];

export type Declared = Partial<Record<string, string>>;

/**
 * Returns the CSS declarations of an element by property. Old pages use HTML attributes such as `color` and `align` for
 * some of them.
 */
export function declarationsOf({ tag, attributes }: MarkupElement): Declared {
  const { style, color, bgcolor, align, size } = attributes;
  // A size with a sign is relative to the default size, which is 3.
  const step = Number(size) + (/^[+-]/.test(size ?? '') ? 3 : 0);
  const fontSize = tag === 'font' && size && `${oldSizes[step - 1]}px`;
  const declarations = [
    usual.get(tag),
    color && `color: ${color}`,
    bgcolor && `background: ${bgcolor}`,
    // The `align` attribute of a table is the position of the table, not the alignment of its text.
    align && tag !== 'table' && `text-align: ${align}`,
    fontSize && `font-size: ${fontSize}`,
    style,
  ];
  const declared: Declared = {};
  for (const declaration of declarations.filter(Boolean).join(';').toLowerCase().split(';')) {
    const [name, value = ''] = declaration.split(/:(.*)/s);
    declared[name.trim()] = value.replace('!important', '').trim();
  }
  return declared;
}

const units = new Map(Object.entries({ '': 1, px: 1, pt: 4 / 3, rem: 16, vw: Screen.width / 100, cm: 38, mm: 3.8 }));

/** Converts a CSS length to points. `whole` is the length that percentages refer to. */
function lengthOf(text: string | undefined, size: number, whole = Screen.width): number | undefined {
  const [, count, unit] = /^(-?(?:\d*\.)?\d+)([a-z]*|%)$/.exec(text ?? '') ?? [];
  const points = unit === 'em' ? size : unit === '%' ? whole / 100 : units.get(unit);
  return points && Number(count) * points;
}

const sizeNames = ['x-small', 'small', 'medium', 'large', 'x-large', 'xx-large', 'xxx-large'];
const namedSizes = new Map(sizeNames.map((name, index) => [name, oldSizes[index]]));

const smallest = 10;
const largest = 72;

function sizeOf(text: string, around: number): number {
  const size = namedSizes.get(text) ?? lengthOf(text, around, around) ?? around;
  // A font size below 1 is meant to hide the text, so it stays. Other small sizes come from pages with larger units, so
  // they are increased to a legible size.
  return size < 1 ? size : Math.min(Math.max(size, smallest), largest);
}

/**
 * Returns a line height as a multiple of the font size. Numbers without a unit are multiples if they are small, and
 * points if they are large.
 */
function lineHeightOf(text: string, size: number): number | undefined {
  const points = lengthOf(text, size, size);
  return points && (Number(text) <= 5 ? points : points / size);
}

const page = mixedWith([0, 0, 0], Theme.background)!;
const isColor = (text: string) => mixedWith(page, text) !== undefined;
/** Splits a CSS value at its spaces, but not within brackets. */
const wordsOf = (value?: string): string[] => value?.match(/(?:\([^()]*\)|\S)+/g) ?? [];

/** Returns the background colour of an element. For a gradient, returns its first colour. */
const groundOf = (declared: Declared) =>
  ['background-color', 'background', 'background-image']
    .flatMap((name) => declared[name]?.replace(/url\(.*?\)/g, '').match(/#\w+|(rgb|hsl)a?\(.*?\)|[a-z]+/g) ?? [])
    .find(isColor);

const sides = ['Top', 'Right', 'Bottom', 'Left'];

/** Whether an element has borders or padding. */
export const hasEdges = (box: ViewStyle) => Object.keys(box).some((name) => /^(padding|border)/.test(name));

/** Returns the margins, padding and borders of an element. */
function boxOf(declared: Declared, size: number): ViewStyle {
  const box: Record<string, unknown> = {};
  for (const [index, side] of sides.entries()) {
    const ownName = side.toLowerCase();
    for (const name of ['margin', 'padding']) {
      const [top, right = top, bottom = top, left = right] = wordsOf(declared[name]);
      const length = lengthOf(declared[`${name}-${ownName}`] ?? [top, right, bottom, left][index], size) ?? 0;
      // Some margins were meant for a page as wide as paper. Without this limit, the text would start beyond the edge
      // of a phone.
      box[name + side] = Math.min(Math.max(length, 0), Screen.width / 3);
    }
    const border = declared[`border-${ownName}`] ?? declared.border;
    const edge = [border, declared['border-width'], declared['border-style'], declared['border-color']].flatMap(
      wordsOf,
    );
    if (!edge.some((word) => /solid|dashed|dotted|double/.test(word))) continue;
    box[`border${side}Width`] = edge.map((word) => lengthOf(word, size)).find((length) => length !== undefined) ?? 1;
    box[`border${side}Color`] = edge.find(isColor) ?? Colors.grey;
  }
  box.borderRadius = lengthOf(wordsOf(declared['border-radius'])[0], size);
  // The CSS height is only a minimum, because the text may need more. An empty box that serves as a line needs it to be
  // visible.
  box.minHeight = lengthOf(declared.height, size, 0);
  return Object.fromEntries(Object.entries(box).filter(([, value]) => value));
}

export const markerWidth = 24;

/** Returns a function that returns the marker of the next list item on each call. */
function markersOf({ tag, attributes }: MarkupElement): () => string {
  let next = Number(attributes.start ?? 1);
  return () => (tag === 'ol' ? `${next++}.` : '•');
}

/** Returns the styles of an element. `look` applies to its text, `box` to the element itself. */
export function lookOf(element: MarkupElement, declared: Declared, around: Look): { look: Look; box: ViewStyle } {
  const { tag, attributes } = element;
  const look = { ...around };
  const value = (name: string) => declared[name] ?? '';
  if (tag === 'a' && attributes.href) {
    look.link = Object.fromEntries(Object.entries(attributes).map(([name, text]) => [name, text.trim()]));
    look.color = undefined;
  }
  look.size = sizeOf(value('font-size'), around.size);
  look.lineHeight = lineHeightOf(value('line-height'), look.size) ?? look.lineHeight;
  if (isColor(value('color'))) look.color = value('color');
  if (value('font-weight')) look.isBold = /bold|[6-9]00/.test(value('font-weight'));
  if (value('font-style')) look.isItalic = value('font-style') !== 'normal';
  if (value('font-family')) look.isOfBullets = value('font-family').includes('wingdings');
  const decoration = value('text-decoration') + value('text-decoration-line');
  if (decoration.includes('underline')) look.isUnderlined = true;
  if (decoration.includes('line-through')) look.isStruck = true;
  const [align] = /left|center|right|justify/.exec(value('text-align')) ?? [];
  if (align) look.align = align as Look['align'];
  const indent = lengthOf(value('text-indent'), look.size);
  // Lists copied from Microsoft Word have a negative indentation.
  if (indent !== undefined) look.indent = Math.min(Math.max(Math.round(indent / look.size), 0), 8);
  if (value('white-space')) look.keepsSpaces = value('white-space').startsWith('pre');

  const box = boxOf(declared, look.size);
  if (tag === 'ul' || tag === 'ol') {
    // Indents a list that is a direct child of another list, and not of one of its items.
    if (around.marker) box.paddingLeft ??= markerWidth;
    look.marker = markersOf(element);
  }
  if (/none/.test(value('list-style') + value('list-style-type'))) look.marker = () => '';
  const background = groundOf(declared);
  const ground = mixedWith(around.ground ?? page, background);
  // Text on a plain white background was copied together with the background of its page, so the white is ignored.
  const isPaper = !around.ground && !hasEdges(box) && ground?.every((value) => value === 255);
  if (ground && !isPaper) {
    look.ground = ground;
    box.backgroundColor = background;
  }
  return { look, box };
}

/** Returns the styles for text within a line. Phones can't render borders and padding there. */
export function wordStyle(look: Look): TextStyle {
  const { size, ground = page, isBold, isItalic, isUnderlined, isStruck } = look;
  const chosen = look.color && mixedWith(ground, look.color);
  const color = chosen || mixedWith(ground, look.link ? Colors.goldenYellow : Theme.common.fontColor)!;
  // If the author has chosen both the text colour and the background, a lower contrast is acceptable.
  const leastContrast = chosen && look.ground ? 2 : 4.5;
  const decoration = [isUnderlined && 'underline', isStruck && 'line-through'].filter(Boolean).join(' ');
  return {
    fontSize: size,
    color: `rgb(${readableOn(ground, color, leastContrast).map(Math.round).join(', ')})`,
    ...(look.background && { backgroundColor: look.background }),
    ...(isBold && { fontWeight: 'bold' }),
    ...(isItalic && { fontStyle: 'italic' }),
    ...(decoration && { textDecorationLine: decoration as TextStyle['textDecorationLine'] }),
  };
}
