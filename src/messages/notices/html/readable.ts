/** Colours that somebody chose for a white page, as they can be read on ours. */
import { type ColorValue, processColor } from 'react-native';

/** Red, green and blue, up to 255. */
export type Rgb = number[];

const white = [255, 255, 255];
const black = [0, 0, 0];

/** A colour over its ground. None for a word that is no colour, or for what can't be seen. */
export function mixedWith(ground: Rgb, color: ColorValue | undefined): Rgb | undefined {
  const value = processColor(color);
  if (typeof value !== 'number') return undefined;
  const opacity = (value >>> 24) / 255;
  const mixed = ground.map((below, place) => ((value >>> (16 - 8 * place)) & 255) * opacity + below * (1 - opacity));
  return opacity > 0 ? mixed : undefined;
}

function lightOf(color: Rgb): number {
  const [red, green, blue] = color.map((value) =>
    value <= 10 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** 1 for the same colour, 21 for black on white. */
export function contrast(one: Rgb, other: Rgb): number {
  const [dark, light] = [lightOf(one), lightOf(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

/** The colour itself, or what is left of it where that can't be read. */
export function readableOn(ground: Rgb, color: Rgb, leastContrast: number): Rgb {
  const farthest = contrast(white, ground) > contrast(black, ground) ? white : black;
  // What is dark on white paper becomes as light on a dark page, and keeps its tint.
  const turn = 255 - Math.max(...color) - Math.min(...color);
  const turned = color.map((value) => value + turn);
  const paler = turned.map((value, place) => (value + farthest[place]) / 2);
  return [color, turned, paler].find((each) => contrast(each, ground) >= leastContrast) ?? farthest;
}
