/**
 * Matches the beginning of a placeholder: a name in braces, or a function in braces whose arguments may contain further
 * placeholders. All other braces, such as those of JSON, stay unchanged.
 */
const opening = /\{(?:(?:compute|getFontSize|substring|contrast)\(|component\.[^{}]*\}|[^\s{}]+\})/g;

/**
 * Limits for markup from other users, whose elements and placeholders may be nested thousands of levels deep: the
 * number of levels that are processed, and the number of characters that are filled in.
 */
export const deepest = 50;
const longest = 20_000;

/** Returns the position of the brace that closes the one at `start`, or -1 if there is none. */
export function closingBrace(text: string, start: number): number {
  let depth = 0;
  for (let at = start; at < text.length && depth <= deepest; at++) {
    if (text[at] === '{') depth++;
    else if (text[at] === '}' && --depth === 0) return at;
  }
  return -1;
}

/**
 * Replaces each placeholder in a string with the result of `replace`, which is called with the text between the braces.
 * If the result is undefined, the placeholder stays. Inserted values aren't searched for further placeholders.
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
