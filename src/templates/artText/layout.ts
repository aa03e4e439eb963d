/** Calculates the position of decorated lettering within its box. */

export type Alignment = 'left' | 'center' | 'right';

/** The space between the characters and the edges of the box, as multiples of the font size. */
export interface Room {
  side: number;
  top: number;
  bottom: number;
}

interface Block {
  lineCount: number;
  /** The width of the widest line, in points. */
  textWidth: number;
  fontSize: number;
  /** The distance between two lines, as a multiple of the font size. */
  lineHeight: number;
  alignment: Alignment;
  room: Room;
}

export interface ArtTextBox {
  width: number;
  height: number;
  /** The horizontal position of each line's text anchor. */
  x: number;
  /** The baseline of the first line. */
  y: number;
  anchor: 'start' | 'middle' | 'end';
}

/** The distance from the top of a character's space to the baseline, as a multiple of the font size. */
const ascent = 0.88;

const anchors = { left: 'start', center: 'middle', right: 'end' } as const;

/** Returns the size of the box and the position of the text in it, in points. */
export function layOutArtText({ lineCount, textWidth, fontSize, lineHeight, alignment, room }: Block): ArtTextBox {
  const width = textWidth + 2 * room.side * fontSize;
  const side = room.side * fontSize;
  return {
    width,
    height: (room.top + 1 + (lineCount - 1) * lineHeight + room.bottom) * fontSize,
    x: { left: side, center: width / 2, right: width - side }[alignment],
    y: (room.top + ascent) * fontSize,
    anchor: anchors[alignment],
  };
}

/**
 * The replacements for characters in vertical text. Quotation marks have vertical forms. The other marks are replaced
 * with forms that are centred in their column.
 */
const forms: Record<string, string> = {
  '“': '『',
  '”': '』',
  '‘': '「',
  '’': '」',
  '！': '!',
  '？': '?',
  '：': ':',
  '；': ';',
  '…': '⋯',
};

const turned = new Set('《》〈〉「」『』（）()【】〔〕[]{}—–-⋯～~');
const inCorner = new Set('，。、');

/** The distance from the baseline to the centre of a character, as a multiple of the font size. */
const middle = 0.38;

/**
 * Returns the position of a character in vertical text, with its text anchor in the middle. Brackets and dashes are
 * rotated.
 */
export function placeUpright(character: string, x: number, y: number, fontSize: number) {
  const children = forms[character] ?? character;
  if (inCorner.has(children)) return { x: x + 0.6 * fontSize, y: y - 0.6 * fontSize, children };
  const transform = turned.has(children) ? `rotate(90, ${x}, ${y - middle * fontSize})` : undefined;
  return { x, y, transform, children };
}
