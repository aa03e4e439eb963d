export const digitsOf = (shown: string) => shown.replace(/\s/g, '');

/** A mobile number as it is shown while it is typed: "138 0013 8000". Null for what can't become one. */
export function groupMobile(typed: string): string | null {
  const digits = digitsOf(typed);
  if (!/^\d{0,11}$/.test(digits)) return null;
  return [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ');
}
