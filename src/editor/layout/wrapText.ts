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

/** Matches letters, digits and Chinese characters, but not emoji such as "1️⃣". */
const letter = /^[\p{L}\p{N}](?![\ufe0f\u20e3])/u;

const countLetters = (characters: string[]) => characters.filter((character) => letter.test(character)).length;

/** Matches the characters of words that stand between spaces, such as "café", "well-known" and "3.5". */
const inWord = /^[!-~’\u00c0-\u10ff]/;

/**
 * Breaks lines like `wrapText`, but leaves no orphan, which is a single letter, digit or Chinese character in the last
 * line of a paragraph: the line before it ends one character or one word earlier. An orphan stays if the text would get
 * wider without it, or if fewer than two characters would be left in the line before it.
 */
export const wrapWithoutOrphans = (text: string, options: WrapOptions): string =>
  text
    .split('\n')
    .map((paragraph) => withoutOrphan(paragraph, wrapText(paragraph, options).split('\n')).join('\n'))
    .join('\n');

function withoutOrphan(paragraph: string, lines: string[]): string[] {
  const [before, last] = lines.slice(-2);
  if (lines.length < 2 || countLetters(charactersOf(last)) !== 1) return lines;

  // `wrapText` drops a space at a line break.
  const characters = charactersOf(paragraph.endsWith(before + last) ? before + last : `${before} ${last}`);
  const canEndAt = (at: number) => {
    const [one, next] = characters.slice(at - 1);
    return next !== ' ' && canEndBetween(one, next) && !(inWord.test(one) && inWord.test(next));
  };
  let end = characters.length - 1;
  while (end > 0 && !(canEndAt(end) && countLetters(characters.slice(end)) > 1)) end--;

  const [upper, lower] = [characters.slice(0, end), characters.slice(end)];
  const width = Math.max(...lines.map((line) => widthOfLine(charactersOf(line))));
  if (countLetters(upper) < 2 || widthOfLine(lower) > width) return lines;
  return [...lines.slice(0, -2), upper.join('').trimEnd(), lower.join('')];
}
