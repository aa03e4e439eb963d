const mebibyte = 1024 ** 2;
const gibibyte = 1024 ** 3;

/** Adds a leading zero to numbers below 10: 7 gives "07". */
export function formatNumber(number: number): string | number {
  return number < 10 ? `0${number}` : number;
}

export function formatSizeUnits(bytes: number): string {
  if (bytes < mebibyte) return '0 MB';
  if (bytes < gibibyte) return `${(bytes / mebibyte).toFixed(2)} MB`;
  return `${(bytes / gibibyte).toFixed(2)} GB`;
}

export function isString(value: unknown): value is string {
  return typeof value === 'string';
}

/** Returns true for numbers and for strings that can be converted to a number, including the empty string. */
export function isNumber(value: unknown): boolean {
  return !Number.isNaN(Number(value));
}

export function isMobileValid(text: string): boolean {
  return text.length === 11 && !text.includes('.') && isNumber(text);
}

/** Returns a random integer greater than `min` and up to `max`. */
export function random(min: number, max: number): number {
  return Math.floor(Math.random() * (max - min) + min) + 1;
}

/** Returns the value of a cookie from a string such as "a=1; b=2". */
export function getCookie(cookies: string, name: string): string | undefined {
  for (const pair of cookies.split(';')) {
    const [key, ...value] = pair.split('=');
    if (key.trim() === name) return value.join('=').trim();
  }
  return undefined;
}
