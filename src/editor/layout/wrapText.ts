import { charactersOf } from '@/services/characters';

/** The width of a character, in widths of a Chinese character. An emoji counts as two. */
function widthOf(character: string): number {
  if (character.length > 1) return 2;
  if (/[ 0-9a-z.;]/.test(character)) return 0.5;
  return /[A-Z]/.test(character) ? 0.8 : 1;
}

export const widthOfLine = (line: string[]) => line.reduce((width, character) => width + widthOf(character), 0);

interface WrapOptions {
  /** The width of a line, in widths of a Chinese character. */
  wordWrapWidth: number;
  letterSpacing?: number;
}

/** Inserts line breaks so that no line is longer than `wordWrapWidth`. */
export function wrapText(text: string, { wordWrapWidth, letterSpacing = 0 }: WrapOptions): string {
  // Tolerates rounding errors in calculated widths.
  const room = wordWrapWidth + letterSpacing + 1e-6;
  const lines: string[][] = [[]];
  let width = 0;

  for (const character of charactersOf(text)) {
    let line = lines.at(-1)!;
    if (character === '\n') {
      lines.push([]);
      width = 0;
      continue;
    }
    if (width > 0 && width + widthOf(character) > room) {
      const carried = character === ' ' ? 0 : charactersToCarry(line, character);
      line = line.splice(line.length - carried);
      lines.push(line);
      width = widthOfLine(line);
      if (character === ' ') continue;
    }
    line.push(character);
    width += widthOf(character);
  }
  return lines.map((line) => line.join('')).join('\n');
}

/** The characters that must not start or end a line, by the usual rules of Chinese typesetting. */
const neverFirst = new Set('，。、；：？！）】》〉」』”’〕｝…—～·%,.;:?!)]}');
const neverLast = new Set('（【《〈「『“‘〔｛([{$￥');

const isOfWord = (character: string) => /^[A-Za-z0-9'’]$/.test(character);

function canEndBetween(before: string, after: string): boolean {
  return !neverFirst.has(after) && !neverLast.has(before) && !(isOfWord(before) && isOfWord(after));
}

/**
 * The number of characters at the end of a full line that must move to the next line together with the character
 * `next`. 0 if the whole line would have to move: it is then broken where it is full.
 */
function charactersToCarry(line: string[], next: string): number {
  let start = line.length;
  while (start > 0 && !canEndBetween(line[start - 1], line[start] ?? next)) start--;
  return start === 0 ? 0 : line.length - start;
}
