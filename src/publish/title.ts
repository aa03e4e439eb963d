/** Titles have a greatest length, counted in UTF-16 units, and end with a whole character. */
import { charactersOf } from '@/services/characters';

export const longestTitle = 20;

export function fittingTitle(text: string): string {
  let title = '';
  for (const character of charactersOf(text)) {
    if (title.length + character.length > longestTitle) break;
    title += character;
  }
  return title;
}

/**
 * While somebody types. Letters at the end may be pinyin, which an input method still turns into fewer
 * characters, so they may stand too far out until the field is left.
 */
export function typedTitle(typed: string): string {
  // The field may have two lines, the title has one.
  const text = typed.replace(/[\r\n]+$/, '').replace(/[\r\n]+/g, ' ');
  const letters = /[a-z' ]*$/i.exec(text)![0];
  const written = text.slice(0, text.length - letters.length);
  return written.length > longestTitle ? fittingTitle(written) : text;
}
