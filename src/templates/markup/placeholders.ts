/**
 * Placeholders: a name in braces, or a function whose arguments may hold placeholders again. Braces
 * that are neither, as in JSON, stay as they are.
 */
const opening = /\{(?:(?:compute|getFontSize|substring|contrast)\(|component\.[^{}]*\}|[^\s{}]+\})/g;

/**
 * In a stranger's template anything may stand in itself a thousand times. No more than so many levels are read, and no
 * more than so many characters filled in.
 */
export const deepest = 50;
const longest = 20_000;

/** Where the brace that opens at `start` is closed, or -1. */
export function closingBrace(text: string, start: number): number {
  let depth = 0;
  for (let at = start; at < text.length && depth <= deepest; at++) {
    if (text[at] === '{') depth++;
    else if (text[at] === '}' && --depth === 0) return at;
  }
  return -1;
}

/**
 * Puts in what `replace` gives for the inside of each placeholder; undefined leaves it in place. What
 * was put in is not looked at again.
 */
export function fillPlaceholders(
  text: string,
  replace: (placeholder: string, before: string) => string | undefined,
): string {
  let filled = '';
  let done = 0;
  for (const match of text.matchAll(opening)) {
    const start = match.index;
    const end = start < done || filled.length > longest ? -1 : closingBrace(text, start);
    if (end < 0) continue;
    filled += text.slice(done, start);
    filled += replace(text.slice(start + 1, end), filled) ?? text.slice(start, end + 1);
    done = end + 1;
  }
  return filled + text.slice(done);
}
