/** Reading and writing sums of money. */

/** What a wallet must hold before money can be taken out, in yuan. */
export const leastWithdrawal = 10;

/** Whether a field may hold this while somebody types: up to 9999999.99, without needless zeros. */
export const isAmountText = (text: string) => /^(0|[1-9]\d{0,6})?(\.\d{0,2})?$/.test(text);

/** To whole cents as people round: a half goes up. */
export const toCents = (yuan: number) => Math.sign(yuan) * Math.round(Math.abs(yuan) * 100);

/** Behind the "¥" of the withdrawal's field: as much of the text as is a number, in whole cents. */
export function withdrawalCents(text: string): number | undefined {
  const [digits] = /^(\d+\.?\d*|\.\d+)/.exec(text.replace('¥', '').trim()) ?? [];
  return digits === undefined ? undefined : toCents(Number(digits));
}

/** The platform keeps 30 %. */
export const feeOf = (cents: number) => Math.round((3 * cents) / 10);

export const priceOf = (yuan: number) => `¥ ${yuan.toFixed(2)}`;

/** An eleven-digit number shows only its ends. */
export const hideMobile = (mobile = '') => mobile.replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2');
