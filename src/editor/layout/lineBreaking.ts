/** Where a line may end, by the usual rules of Chinese typesetting. */

const neverFirst = new Set('，。、；：？！）】》〉」』”’〕｝…—～·%,.;:?!)]}');
const neverLast = new Set('（【《〈「『“‘〔｛([{$￥');

const isOfWord = (character: string) => /^[A-Za-z0-9'’]$/.test(character);

function canEndBetween(before: string, after: string): boolean {
  return !neverFirst.has(after) && !neverLast.has(before) && !(isOfWord(before) && isOfWord(after));
}

/**
 * How many characters of a full line must go down with the one that follows it. None when the whole line
 * would have to: it is then broken where it is full.
 */
export function charactersToCarry(line: string[], next: string): number {
  let start = line.length;
  while (start > 0 && !canEndBetween(line[start - 1], line[start] ?? next)) start--;
  return start === 0 ? 0 : line.length - start;
}
