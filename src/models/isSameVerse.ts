const clausesOf = (text: string) => text.split(/[^\p{L}\p{N}]+/u).filter(Boolean);

/** A shorter piece could be from anywhere. */
const leastKept = 4;

/**
 * Whether words are still those of the verse, and so its author's: in other lines, a part of it, or with more
 * around it.
 */
export function isSameVerse(words: string, verse: string): boolean {
  const [now, before] = [words, verse].map(clausesOf);
  const [allNow, allBefore] = [now, before].map((clauses) => clauses.join(''));
  if (allNow === allBefore) return true;
  const [shorter, clauses, longer] =
    allNow.length < allBefore.length ? [allNow, now, allBefore] : [allBefore, before, allNow];
  return shorter.length >= leastKept && clauses.every((clause) => longer.includes(clause));
}
