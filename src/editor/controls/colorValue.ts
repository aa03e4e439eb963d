/**
 * Colours in the format of the editors' documents: "#" and six hexadecimal digits, optionally followed by two digits
 * for the opacity.
 */

/** Converts an opacity in percent to two hexadecimal digits. */
export const opacityDigits = (percent: number) =>
  Math.ceil(2.55 * percent)
    .toString(16)
    .padStart(2, '0');

/**
 * Returns the six or eight digits of a colour in lower case, or an empty string if the colour is a name. Documents from
 * other apps also contain names, capital letters and short forms such as "#369".
 */
function digitsOf(color: string | null | undefined): string {
  const digits = /^#([0-9a-f]{3,8})$/i.exec(color ?? '')?.[1].toLowerCase() ?? '';
  return digits.length < 6 ? digits.replace(/./g, '$&$&') : digits;
}

/** Returns a colour without its opacity. Returns an empty string if the colour is a name such as "transparent". */
export function plainColor(color: string): string {
  const digits = digitsOf(color).slice(0, 6);
  return digits && `#${digits}`;
}

/** Returns the opacity of a colour in whole percent, or undefined if the colour contains none. */
export function opacityOf(color: string | null | undefined): number | undefined {
  const digits = digitsOf(color).slice(6);
  return digits ? Math.trunc((parseInt(digits, 16) / 255) * 100) : undefined;
}

/** Returns the colour for a typed RGB value, or null if the value is invalid. */
export function typedColor(text: string): string | null {
  const digits = text.replace('#', '');
  return /^[0-9a-f]{6}$/i.test(digits) ? `#${digits}` : null;
}

const channelsOf = (color: string) => [0, 2, 4].map((index) => parseInt(digitsOf(color).slice(index, index + 2), 16));

/** Returns whether a colour is black, white or a shade of grey. */
export function isNeutral(color: string): boolean {
  const channels = channelsOf(color);
  return Math.max(...channels) - Math.min(...channels) < 40;
}

/** Returns black or white, whichever is readable on the given colour. */
export function contrastTo(color: string): string {
  const [red, green, blue] = channelsOf(color);
  return 0.3 * red + 0.6 * green + 0.1 * blue > 128 ? '#000000' : '#ffffff';
}
