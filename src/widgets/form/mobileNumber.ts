/**
 * Returns the plain digits of a mobile number that was typed or pasted, such as "+86 138-0013-8000" from an address
 * book, or full-width digits.
 */
export const digitsOf = (written: string) =>
  written
    .normalize('NFKC')
    // Removes spaces, brackets, hyphens, and the invisible characters that phones add to copied numbers.
    .replace(/[\s()\-\u200b-\u206f]/g, '')
    .replace(/^(\+|00)?86(?=1\d{10}$)/, '');

/**
 * Formats a mobile number while the user types it: "138 0013 8000". Returns null if the text can't become a valid
 * number.
 */
export function groupMobile(typed: string): string | null {
  const digits = digitsOf(typed);
  if (!/^\d{0,11}$/.test(digits)) return null;
  return [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ');
}
