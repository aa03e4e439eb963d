/** How values are written into markup, so that each stays one value where it lands. */

/** Writes a value after the text that stands before it. */
export type Place = (value: unknown, before: string) => string;

export function textOfValue(value: unknown): string {
  if (value && typeof value === 'object') return textOfValue((value as { uri?: string }).uri);
  return value === undefined || value === null ? '' : String(value);
}

/** In a style a semicolon would begin a new declaration. */
export const inStyle: Place = (value) => textOfValue(value).replaceAll(';', '');

/** In JSON a value stands in quotes, or bare where a number belongs; there an empty one counts as 0. */
export const inJson: Place = (value, before) => {
  const text = textOfValue(value);
  const quotes = (before.match(/\\.|"/g) ?? []).filter((mark) => mark === '"').length;
  if (quotes % 2 === 1) return JSON.stringify(text).slice(1, -1);
  if (text === 'true' || text === 'false') return text;
  const number = Number(text);
  return Number.isFinite(number) ? String(number) : JSON.stringify(text);
};

/** Phones take line heights in whole points; a word such as "normal" is left out. */
export function wholeLineHeights(style: string): string {
  return style.replace(/line-height:([^;]*)(;|$)/g, (_, height: string, end: string) =>
    /^\s*-?\d+(\.\d+)?\s*$/.test(height) ? `line-height:${Math.trunc(Number(height))}${end}` : '',
  );
}
