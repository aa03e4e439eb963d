/** Colours as the editor keeps them: "#", six hex digits, and two more for an opacity. */

/** The opacity in percent, as digits. */
export const opacityDigits = (percent: number) =>
  Math.ceil(2.55 * percent)
    .toString(16)
    .padStart(2, '0');

/** Records from elsewhere also write colours short, in capitals, or by name: a name has no digits. */
function digitsOf(color: string | null | undefined): string {
  const digits = /^#([0-9a-f]{3,8})$/i.exec(color ?? '')?.[1].toLowerCase() ?? '';
  return digits.length < 6 ? digits.replace(/./g, '$&$&') : digits;
}

/** The colour without its opacity; the empty text for none. */
export function plainColor(color: string): string {
  const digits = digitsOf(color).slice(0, 6);
  return digits && `#${digits}`;
}

/** The opacity that a colour carries, in whole percent. */
export function opacityOf(color: string | null | undefined): number | undefined {
  const digits = digitsOf(color).slice(6);
  return digits ? Math.trunc((parseInt(digits, 16) / 255) * 100) : undefined;
}

/** The colour of a typed RGB value, or null. */
export function typedColor(text: string): string | null {
  const digits = text.replace('#', '');
  return /^[0-9a-f]{6}$/i.test(digits) ? `#${digits}` : null;
}

const channelsOf = (color: string) => [0, 2, 4].map((place) => parseInt(digitsOf(color).slice(place, place + 2), 16));

/** Ink, paper and what lies between them. */
export function isNeutral(color: string): boolean {
  const channels = channelsOf(color);
  return Math.max(...channels) - Math.min(...channels) < 40;
}

/** The one of black and white that can be read on a colour. */
export function contrastTo(color: string): string {
  const [red, green, blue] = channelsOf(color);
  return 0.3 * red + 0.6 * green + 0.1 * blue > 128 ? '#000000' : '#ffffff';
}
