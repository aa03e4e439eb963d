/**
 * Converts an amount in yuan, given as a number or a string, to cents. Returns 0 if it isn't a valid amount or has more
 * than two decimal places.
 */
export function readCents(yuan: unknown): number {
  const digits =
    typeof yuan === 'number' || typeof yuan === 'string' ? /^(\d{1,9})(?:\.(\d{1,2}))?$/.exec(String(yuan)) : null;
  return digits ? Number(digits[1]) * 100 + Number((digits[2] ?? '').padEnd(2, '0')) : 0;
}

export const inYuan = (cents: number) => cents / 100;
