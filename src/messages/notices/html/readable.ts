/** Adapts colours that were chosen for a white page, so that text is readable on the app's dark background. */
import { type ColorValue, processColor } from 'react-native';

/** Red, green and blue, from 0 to 255. */
export type Rgb = number[];

const white = [255, 255, 255];
const black = [0, 0, 0];

/**
 * Blends a colour with its background by its opacity. Returns undefined if the colour is invalid or fully transparent.
 */
export function mixedWith(ground: Rgb, color: ColorValue | undefined): Rgb | undefined {
  const value = processColor(color);
  if (typeof value !== 'number') return undefined;
  const opacity = (value >>> 24) / 255;
  const mixed = ground.map((below, index) => ((value >>> (16 - 8 * index)) & 255) * opacity + below * (1 - opacity));
  return opacity > 0 ? mixed : undefined;
}

function lightOf(color: Rgb): number {
  const [red, green, blue] = color.map((value) =>
    value <= 10 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Returns the contrast ratio of two colours: 1 for equal colours, 21 for black on white. */
export function contrast(one: Rgb, other: Rgb): number {
  const [dark, light] = [lightOf(one), lightOf(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

/** Returns the colour itself if it is readable on the background, otherwise a similar colour that is. */
export function readableOn(ground: Rgb, color: Rgb, leastContrast: number): Rgb {
  const farthest = contrast(white, ground) > contrast(black, ground) ? white : black;
  // Inverts the lightness and keeps the hue: what is dark on white paper becomes equally light on a dark page.
  const turn = 255 - Math.max(...color) - Math.min(...color);
  const turned = color.map((value) => value + turn);
  const paler = turned.map((value, index) => (value + farthest[index]) / 2);
  return [color, turned, paler].find((each) => contrast(each, ground) >= leastContrast) ?? farthest;
}
