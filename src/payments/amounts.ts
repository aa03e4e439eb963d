/** Parses and formats amounts of money. */

/** The minimum amount of a withdrawal, in yuan. The wallet must contain at least as much. */
export const leastWithdrawal = 10;

/**
 * Whether an amount field accepts a text while the user types. The maximum is 9999999.99, and leading zeros aren't
 * accepted.
 */
export const isAmountText = (text: string) => /^(0|[1-9]\d{0,6})?(\.\d{0,2})?$/.test(text);

/** Converts yuan to whole cents. Half a cent is rounded away from zero. */
export const toCents = (yuan: number) => Math.sign(yuan) * Math.round(Math.abs(yuan) * 100);

/**
 * Returns the amount that was entered after the "¥" in the withdrawal form, in whole cents. Characters after the number
 * are ignored.
 */
export function withdrawalCents(text: string): number | undefined {
  const [digits] = /^(\d+\.?\d*|\.\d+)/.exec(text.replace('¥', '').trim()) ?? [];
  return digits === undefined ? undefined : toCents(Number(digits));
}

/** Returns the fee for a withdrawal. The platform keeps 30 %. */
export const feeOf = (cents: number) => Math.round((3 * cents) / 10);

export const priceOf = (yuan: number) => `¥ ${yuan.toFixed(2)}`;

/** Hides the middle of an 11-digit mobile number: "138****5678". */
export const hideMobile = (mobile = '') => mobile.replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2');
