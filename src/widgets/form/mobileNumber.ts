/** The bare number in one that was typed or pasted: "+86 138-0013-8000" as address books write it, or in full width. */
export const digitsOf = (written: string) =>
  written
    .normalize('NFKC')
    // Blanks, brackets, hyphens, and the unseen marks that phones copy along.
    .replace(/[\s()\-\u200b-\u206f]/g, '')
    .replace(/^(\+|00)?86(?=1\d{10}$)/, '');

/** A mobile number as it is shown while it is typed: "138 0013 8000". Null for what can't become one. */
export function groupMobile(typed: string): string | null {
  const digits = digitsOf(typed);
  if (!/^\d{0,11}$/.test(digits)) return null;
  return [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ');
}
