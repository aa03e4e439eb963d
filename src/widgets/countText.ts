const units = [
  [100_000_000, '亿'],
  [10_000, '万'],
] as const;

/** Splits a count into its number and its Chinese unit: 15000 becomes "1.5" and "万". */
export function countText(count: number): [figures: string, unit: string] {
  const unit = units.find(([size]) => count >= size);
  return unit ? [(count / unit[0]).toFixed(1), unit[1]] : [String(count), ''];
}

/** Formats a count in a short form, for places that are too narrow for all digits: 15000 becomes "1.5万". */
export const shortCount = (count: number) => countText(count).join('');
