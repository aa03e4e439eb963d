/** Reads an amount in yuan, a number or its text, as whole cents. 0 when it is none, or has more than two decimals. */
export function readCents(yuan: unknown): number {
  const digits =
    typeof yuan === 'number' || typeof yuan === 'string' ? /^(\d{1,9})(?:\.(\d{1,2}))?$/.exec(String(yuan)) : null;
  return digits ? Number(digits[1]) * 100 + Number((digits[2] ?? '').padEnd(2, '0')) : 0;
}

export const inYuan = (cents: number) => cents / 100;
