/** Characters as they stand in a column. */

/** Quotation marks of columns are others than those of lines; other marks stand in the middle. */
const forms: Record<string, string> = {
  '“': '『', '”': '』', '‘': '「', '’': '」', '！': '!', '？': '?', '：': ':', '；': ';', '…': '⋯',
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
