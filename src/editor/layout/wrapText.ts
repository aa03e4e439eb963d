import { charactersOf } from '@/services/characters';

import { charactersToCarry } from './lineBreaking';

/** In widths of a Chinese character. An emoji takes two. */
function widthOf(character: string): number {
  if (character.length > 1) return 2;
  if (/[ 0-9a-z.;]/.test(character)) return 0.5;
  return /[A-Z]/.test(character) ? 0.8 : 1;
}

export const widthOfLine = (line: string[]) => line.reduce((width, character) => width + widthOf(character), 0);

interface WrapOptions {
  /** In widths of a Chinese character. */
  wordWrapWidth: number;
  letterSpacing?: number;
}

/** The text with a line break wherever a line is full. */
export function wrapText(text: string, { wordWrapWidth, letterSpacing = 0 }: WrapOptions): string {
  const room = wordWrapWidth + letterSpacing;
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
