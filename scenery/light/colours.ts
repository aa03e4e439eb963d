import type { Vector } from './vectors';

/** Linear red, green and blue, not gamma-encoded sRGB values. */
export type Colour = Vector;

const toLight = (value: number) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4);

/** Converts "#rrggbb" to linear light. */
export function hex(code: string): Colour {
  const digits = parseInt(code.slice(1), 16);
  return [toLight((digits >> 16) / 255), toLight(((digits >> 8) & 255) / 255), toLight((digits & 255) / 255)];
}

export const brightness = (r: number, g: number, b: number): number => 0.2126 * r + 0.7152 * g + 0.0722 * b;
