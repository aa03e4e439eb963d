/** Where decorated letters stand in the box that they take. */

export type Alignment = 'left' | 'center' | 'right';

/** Between the places of the letters and the edges of the box, in font sizes. */
export interface Room {
  side: number;
  top: number;
  bottom: number;
}

interface Block {
  lineCount: number;
  /** Of the widest line, in points. */
  textWidth: number;
  fontSize: number;
  /** From one line to the next, in font sizes. */
  lineHeight: number;
  alignment: Alignment;
  room: Room;
}

export interface ArtTextBox {
  width: number;
  height: number;
  /** Where each line is anchored. */
  x: number;
  /** Where the first line stands. */
  y: number;
  anchor: 'start' | 'middle' | 'end';
}

/** From the upper edge of a character's place to the line that it stands on, in font sizes. */
const ascent = 0.88;

const anchors = { left: 'start', center: 'middle', right: 'end' } as const;

/** In points. */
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

/** Quotation marks of columns are others than those of lines; other marks stand in the middle. */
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

/** From the line that a character stands on to its middle, in font sizes. */
const middle = 0.38;

/** Where a character is drawn that is anchored at its middle. Brackets and dashes lie on their side. */
export function placeUpright(character: string, x: number, y: number, fontSize: number) {
  const children = forms[character] ?? character;
  if (inCorner.has(children)) return { x: x + 0.6 * fontSize, y: y - 0.6 * fontSize, children };
  const transform = turned.has(children) ? `rotate(90, ${x}, ${y - middle * fontSize})` : undefined;
  return { x, y, transform, children };
}
