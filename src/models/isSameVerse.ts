const clausesOf = (text: string) => text.split(/[^\p{L}\p{N}]+/u).filter(Boolean);

/** The minimum length of a quotation. Shorter ones could be from any poem. */
const leastKept = 4;

/**
 * Whether a text still quotes the verse, so that the name of its author can stay: with other line breaks, shortened, or
 * with text around it.
 */
export function isSameVerse(words: string, verse: string): boolean {
  const [now, before] = [words, verse].map(clausesOf);
  const [allNow, allBefore] = [now, before].map((clauses) => clauses.join(''));
  if (allNow === allBefore) return true;
  const [shorter, clauses, longer] =
    allNow.length < allBefore.length ? [allNow, now, allBefore] : [allBefore, before, allNow];
  return shorter.length >= leastKept && clauses.every((clause) => longer.includes(clause));
}
