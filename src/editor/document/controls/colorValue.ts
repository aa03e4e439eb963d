/** Colours as the editor keeps them: "#", six hex digits, and two more for an opacity. */

/** The opacity in percent, as digits. */
export const opacityDigits = (percent: number) =>
  Math.ceil(2.55 * percent)
    .toString(16)
    .padStart(2, '0');

/** The colour without its opacity. */
export const plainColor = (color: string) => color.slice(0, 7);

/** The opacity that a colour carries, in whole percent. */
export function opacityOf(color: string | null | undefined): number | undefined {
  const digits = color?.slice(7);
  return digits ? Math.trunc((parseInt(digits, 16) / 255) * 100) : undefined;
}

/** The colour of a typed RGB value, or null. */
export function typedColor(text: string): string | null {
  const digits = text.replace('#', '');
  return /^[0-9a-f]{6}$/i.test(digits) ? `#${digits}` : null;
}
