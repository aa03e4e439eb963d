/** Functions that encode values for insertion into markup, so that a value can't change the markup around it. */

/** Encodes a value. `before` is the text in front of the value. */
export type Place = (value: unknown, before: string) => string;

export function textOfValue(value: unknown): string {
  if (value && typeof value === 'object') return textOfValue((value as { uri?: string }).uri);
  return value === undefined || value === null ? '' : String(value);
}

/** Removes semicolons, which would begin a new declaration in a style. */
export const inStyle: Place = (value) => textOfValue(value).replaceAll(';', '');

/**
 * Encodes a value for JSON. Between quotation marks it becomes part of the string, elsewhere a number, a boolean or a
 * string of its own. Elsewhere, an empty value becomes 0.
 */
export const inJson: Place = (value, before) => {
  const text = textOfValue(value);
  const quotes = (before.match(/\\.|"/g) ?? []).filter((mark) => mark === '"').length;
  if (quotes % 2 === 1) return JSON.stringify(text).slice(1, -1);
  if (text === 'true' || text === 'false') return text;
  const number = Number(text);
  return Number.isFinite(number) ? String(number) : JSON.stringify(text);
};

/** Truncates line heights to whole points, which phones require, and removes keywords such as "normal". */
export function wholeLineHeights(style: string): string {
  return style.replace(/line-height:([^;]*)(;|$)/g, (_, height: string, end: string) =>
    /^\s*-?\d+(\.\d+)?\s*$/.test(height) ? `line-height:${Math.trunc(Number(height))}${end}` : '',
  );
}
