const units = [
  [100_000_000, '亿'],
  [10_000, '万'],
] as const;

/** A count as its figures and the unit that follows them: 15000 is "1.5" and "万". */
export function countText(count: number): [figures: string, unit: string] {
  const unit = units.find(([size]) => count >= size);
  return unit ? [(count / unit[0]).toFixed(1), unit[1]] : [String(count), ''];
}

/** In one piece, for places too narrow for "1234567". */
export const shortCount = (count: number) => countText(count).join('');
