import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import { system } from './system';

/**
 * The number of pixels per point on Android, which expects the lengths of a text shadow in pixels
 * (`TextAttributeProps.kt`). Undefined elsewhere.
 */
const pixels = system.os === 'android' && !system.isBrowser ? system.pixelRatio : undefined;

/** Returns the `textShadowRadius` for a shadow that is as soft as one with a radius of `points` in a browser. */
export function textShadowRadius(points: number): number {
  if (!pixels) return points;
  // Android's blur has a standard deviation of 0.577 × radius + 0.5 pixels, that of browsers half the radius. For a
  // radius of 0, Android draws no shadow.
  return Math.max(((points * pixels) / 2 - 0.5) / 0.577, 0.1);
}

/** The colour that phones give to a text shadow without one. Browsers don't draw such a shadow. */
const usualColor = '#00000055';

interface TextShadow {
  color?: string;
  radius: number;
  x?: number;
  y?: number;
}

/** Returns the style of a text shadow. All lengths are in points. */
export const textShadow = ({ color = usualColor, radius, x = 0, y = 0 }: TextShadow): TextStyle => ({
  textShadowColor: color,
  textShadowRadius: textShadowRadius(radius),
  textShadowOffset: { width: x * (pixels ?? 1), height: y * (pixels ?? 1) },
});

/** Rounds a length up to whole pixels. Otherwise Android may cut off the bottom of the text. */
const wholePixels = (length: number) => Math.ceil(length * (pixels ?? 1)) / (pixels ?? 1);

/**
 * Returns how far the shadow of a text extends beyond its characters, in points. Returns 0 in browsers, which don't
 * clip it.
 */
export function shadowReach(style: StyleProp<TextStyle>): number {
  const { textShadowRadius: radius, textShadowOffset: offset } = StyleSheet.flatten(style) ?? {};
  if (!radius || system.isBrowser) return 0;
  const soft = pixels ? 2 * (0.577 * radius + 0.5) : radius;
  const aside = Math.max(Math.abs(offset?.width ?? 0), Math.abs(offset?.height ?? 0));
  return wholePixels((soft + aside) / (pixels ?? 1));
}

/**
 * Returns how far the glyphs of custom fonts may extend above or below their line, in points. Returns 0 in browsers,
 * which don't clip them.
 */
function letterReach(style: StyleProp<TextStyle>): number {
  const { fontFamily, fontSize = 14 } = StyleSheet.flatten(style) ?? {};
  return fontFamily && !system.isBrowser ? wholePixels(fontSize / 2) : 0;
}

const sides = { Top: 'Vertical', Right: 'Horizontal', Bottom: 'Vertical', Left: 'Horizontal' };

/**
 * Returns the style of a text with padding for its shadow and for tall glyphs, which phones would clip at the edges of
 * the text. Negative margins keep the layout around the text unchanged. Android still clips glyphs at the left and
 * right of their line.
 */
export function withRoom(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  const aside = shadowReach(style);
  const above = aside + letterReach(style);
  if (!above) return style;
  const given = StyleSheet.flatten(style) as Record<string, unknown>;
  const grown = (name: string, sign: number) =>
    Object.entries(sides).map(([side, axis]) => {
      const length = given[name + side] ?? given[name + axis] ?? given[name];
      return [name + side, (Number(length) || 0) + sign * (axis === 'Vertical' ? above : aside)];
    });
  const room = Object.fromEntries([...grown('padding', 1), ...grown('margin', -1)]);
  return [style, room, { boxSizing: 'content-box' }];
}

/**
 * The `pointerEvents` of a view that is pressed by tapping the text inside. On phones, the padding that `withRoom` adds
 * to this text would otherwise receive taps on the views above and below.
 */
export const pressedByWords = system.isBrowser ? undefined : ('box-only' as const);
