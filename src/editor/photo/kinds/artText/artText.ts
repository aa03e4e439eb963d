/** Calculates the lines, the style and the layout of art texts (the texts that 加字 adds) from their records. */
import type { FontRecord } from '@/api/fonts';
import { charactersOf, withoutUnseen } from '@/services/characters';
import type { ArtTextLook } from '@/templates/artText/ArtTextRenderer';
import { type Alignment, layOutArtText, type Room } from '@/templates/artText/layout';
import { withToday } from '@/templates/artText/today';
import { Screen } from '@/theme/Screen';

import type { Size } from '../../../component';
import { keptOnCanvas } from '../../../layout/boxGeometry';
import type { Point } from '../../../layout/rotation';
import { widthOfLine, wrapText, wrapWithoutOrphans } from '../../../layout/wrapText';
import { textInFont } from '../../../workbench/documentFonts';
import type { ArtTextRecord, ArtTextStyle } from './record';

export const isVertical = (textAlign?: string): boolean => textAlign?.startsWith('vertical') ?? false;

/**
 * The text as it is displayed: with today's date in place of date placeholders, in the characters that the font has,
 * and with line breaks. `style` is the style of the record, in document pixels.
 */
export function displayText(text: string | undefined, style: ArtTextStyle, font?: FontRecord): string {
  const { width, textAlign } = style;
  const expanded = isVertical(textAlign) ? withoutUnseen(withToday(text)) : withToday(text);
  const wrap = style.isWrappedEarly ? wrapWithoutOrphans : wrapText;
  const wordWrapWidth = Math.max((width ?? 0) / advanceOf(style) - 1, 1);
  return textInFont(width ? wrap(expanded, { wordWrapWidth }) : expanded, font);
}

/**
 * The length that a character takes up along its line or column, in document pixels. Letter spacing is in font sizes
 * for vertical text and in points for horizontal text.
 */
export const advanceOf = ({ fontSize = 12, letterSpacing = 0, textAlign }: ArtTextStyle) =>
  isVertical(textAlign)
    ? (fontSize * (letterSpacing || usualAdvance.character)) / usualAdvance.character
    : fontSize + letterSpacing * Screen.pixelRatio;

/** The width of a text. If the record has none, the smallest width at which no line is wrapped. */
export function widthOf({ data, style }: ArtTextRecord): number {
  const lines = withToday(data.text).split('\n').map(charactersOf);
  return style.width || Math.ceil((Math.max(...lines.map(widthOfLine)) + 1) * advanceOf(style));
}

/** Style values for another font size with the same line breaks. */
export const enlarged = (style: ArtTextStyle, factor: number): Partial<ArtTextStyle> => ({
  fontSize: style.fontSize * factor,
  ...(style.width && { width: style.width * factor }),
  ...scaledSpacing(style, factor),
});

/** Scales the letter spacing. That of vertical text is in font sizes, so it stays the same. */
export const scaledSpacing = ({ letterSpacing, textAlign }: ArtTextStyle, factor: number): Partial<ArtTextStyle> =>
  letterSpacing && !isVertical(textAlign) ? { letterSpacing: letterSpacing * factor } : {};

/** Converts a style to the props of `ArtTextRenderer`. `style` is in points here and in the functions below. */
export function lookOf(style: ArtTextStyle): ArtTextLook {
  const { color, stroke, strokeWidth, overlayColor, skewX, bold, fontSize, shadowRadius, shadowColor } = style;
  const part = (hundredths: number) => (hundredths / 100) * fontSize;
  return {
    color,
    stroke,
    strokeWidth,
    overlayColor,
    overlayOffset: { x: style.overlayOffsetX ?? 0, y: style.overlayOffsetY ?? 0 },
    skewX,
    bold,
    ...(shadowRadius &&
      shadowRadius > 0 && {
        shadow: {
          color: shadowColor || '#000000',
          radius: part(shadowRadius),
          x: part(style.shadowOffsetX || 3),
          y: part(style.shadowOffsetY || 3),
        },
      }),
  };
}

type Spacing = Pick<ArtTextStyle, 'lineHeight' | 'letterSpacing' | 'textAlign'>;

interface TextLayout {
  lineHeight: number;
  letterSpacing: number;
  alignment: Alignment;
  room: Room;
}

/** The space above the first line or character, in font sizes. */
export const topRoom = 0.37;

/** The space to the left and right of horizontal text, in font sizes. */
export const sideRoom = 0.6;

/** The default distances from one line, column or character to the next, in font sizes. */
export const usualAdvance = { line: 1.4, column: 1.8, character: 1.14 };

export function linesLayout({ lineHeight, letterSpacing, textAlign }: Spacing): TextLayout {
  const advance = lineHeight || usualAdvance.line;
  return {
    lineHeight: advance,
    letterSpacing: letterSpacing ?? 0,
    alignment: textAlign === 'center' || textAlign === 'right' ? textAlign : 'left',
    // If the line height is smaller than the characters, the box is still as high as the characters.
    room: { side: sideRoom, top: topRoom, bottom: Math.max(advance, 1) - 0.9075 },
  };
}

/** The layout of a single column. Its letter spacing is in font sizes. */
export function columnLayout({ letterSpacing }: Spacing): TextLayout {
  const advance = letterSpacing || usualAdvance.character;
  return {
    lineHeight: advance,
    letterSpacing: 0,
    alignment: 'center',
    room: { side: 0.25, top: topRoom, bottom: Math.max(advance, 1) - 0.6075 },
  };
}

/** The distance from one column to the next. */
export const columnWidth = ({ fontSize, lineHeight }: ArtTextStyle): number =>
  fontSize * (lineHeight || usualAdvance.column);

/**
 * Splits a text into columns, in reading order: with "vertical_right" the first column is on the right. An empty column
 * is a gap.
 */
export const columnsOf = (text: string, style: ArtTextStyle): { letters: string; width: number }[] =>
  text
    .trim()
    .split('\n')
    .map((letters) => ({ letters, width: letters ? columnWidth(style) : style.fontSize }));

/** The minimum width of horizontal text whose lines are wrapped; undefined if they aren't. */
export const linesWidth = ({ width, fontSize }: ArtTextStyle): number | undefined =>
  width ? Math.max(width, 2.2 * fontSize) : undefined;

/** The size of a text on the canvas, in document pixels. The widths of its lines are estimated. */
export const textSize = (text: ArtTextRecord): Size => measure(text).size;

/** The box around the characters of a text, without the space around them, in document pixels. */
export function lettersOf(text: ArtTextRecord): Point & Size {
  const { x, y } = { x: 0, y: 0, ...text.position };
  const { letters } = measure(text);
  return { ...letters, x: x + letters.x, y: y + letters.y };
}

/**
 * The same box, calculated from the measured width of the longest line, in font sizes. Fonts differ most in Latin letters
 * and emoji, for which the estimate can be half as wide again.
 */
export function measuredLetters(text: ArtTextRecord, lineWidth?: number): Point & Size {
  const letters = lettersOf(text);
  const { style, position } = text;
  if (lineWidth === undefined || isVertical(style.textAlign)) return letters;
  const width = lineWidth * style.fontSize - (style.letterSpacing ?? 0) * Screen.pixelRatio;
  const side = sideRoom * style.fontSize;
  const free = Math.max((linesWidth(style) ?? 0) - width - 2 * side, 0);
  return { ...letters, x: (position?.x ?? 0) + side + sideOf(style) * free, width };
}

/** The size of a text's box, and the box around the characters within it. */
function measure({ data, style }: ArtTextRecord): { size: Size; letters: Point & Size } {
  const { fontSize, letterSpacing = 0 } = style;
  const text = displayText(data.text, style);
  const layOut = (lineCount: number, textWidth: number, layout: TextLayout) => ({
    ...layOutArtText({ ...layout, fontSize, lineCount, textWidth }),
    letters: { y: topRoom * fontSize, height: (1 + (lineCount - 1) * layout.lineHeight) * fontSize },
  });
  if (isVertical(style.textAlign)) {
    const columns = columnsOf(text, style);
    const longest = Math.max(...columns.map(({ letters }) => charactersOf(letters).length));
    const { height, letters } = layOut(longest, 0, columnLayout(style));
    const width = columns.reduce((sum, column) => sum + column.width, 0);
    const aside = (columnWidth(style) - fontSize) / 2;
    return { size: { width, height }, letters: { ...letters, x: aside, width: width - 2 * aside } };
  }
  const lines = text.split('\n').map(charactersOf);
  const longest = Math.max(
    ...lines.map((line) => widthOfLine(line) * fontSize + (line.length - 1) * letterSpacing * Screen.pixelRatio),
  );
  const { width, height, letters } = layOut(lines.length, longest, linesLayout(style));
  const whole = linesWidth(style) ?? width;
  const x = { left: 0, center: 0.5, right: 1 }[linesLayout(style).alignment] * (whole - width) + (width - longest) / 2;
  return { size: { width: whole, height }, letters: { ...letters, x, width: longest } };
}

/**
 * Shrinks a text if it no longer fits on the canvas after changing between horizontal and vertical: a line can be
 * longer than the canvas is high.
 */
export function fittedWhenTurned(before: ArtTextRecord, after: ArtTextRecord, canvas: Size): Partial<ArtTextStyle> {
  if (isVertical(before.style.textAlign) === isVertical(after.style.textAlign)) return {};
  const { width, height } = textSize(after);
  const part = Math.min(canvas.width / width, canvas.height / height);
  return part < 1 ? enlarged(after.style, part) : {};
}

/** The side that a text is aligned to, from 0 (left) to 1 (right). For vertical text, the side of the first column. */
export const sideOf = ({ textAlign }: ArtTextStyle): number =>
  textAlign === 'center' ? 0.5 : textAlign?.endsWith('right') ? 1 : 0;

/**
 * The point that stays in place when a text's words or direction change, from 0 (left edge) to 1 (right edge): the first
 * column of vertical text, or the left edge of horizontal text. Text that changes its direction keeps the side that its
 * lines are aligned to.
 */
function anchorOf(...styles: ArtTextStyle[]): number {
  const lines = styles.filter(({ textAlign }) => !isVertical(textAlign));
  return lines.length === 2 ? 0 : sideOf(lines[0] ?? styles[0]);
}

/**
 * The new position of a text whose words, direction or size have changed. In the lower half of the canvas, additional
 * lines make the text grow upwards, because there may be another text below it. Vertical text keeps the top of its
 * first column. The text doesn't grow beyond the canvas, unless `isAnchored` is set.
 */
export function placeChanged(
  before: ArtTextRecord,
  after: ArtTextRecord,
  canvas: Size,
  isAnchored = false,
): ArtTextRecord['position'] {
  const { position } = before;
  if (!position || position.bottom != null) return position;
  const [old, size] = [textSize(before), textSize(after)];
  const x = position.x + anchorOf(before.style, after.style) * (old.width - size.width);
  const { y } = position;
  // If the text was higher than the canvas, its new end is calculated from the canvas's lower edge, so that the shorter
  // text is visible.
  const foot = y + old.height;
  const [right, lower] = [position.x + old.width, old.height > canvas.height ? Math.min(foot, canvas.height) : foot];
  const hangs = isVertical(before.style.textAlign) && isVertical(after.style.textAlign);
  // The width of a column is its length, so lines may have another width without having been resized.
  const isWidened = before.style.width !== after.style.width && (hangs || !isVertical(before.style.textAlign));
  const isResized =
    before.data.text === after.data.text && (before.style.fontSize !== after.style.fontSize || isWidened);
  const isLow = !isResized && !hangs && y + foot > canvas.height;
  const grown = isLow ? lower - size.height : y;
  if (isAnchored) return { x, y: grown };
  return {
    x: keptOnCanvas(x, size.width, { start: position.x, end: right }, canvas.width),
    y: keptOnCanvas(grown, size.height, { start: y, end: lower }, canvas.height),
  };
}
