import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import { system } from './system';

/** Android takes the lengths of a text's shadow in pixels. */
const pixels = system.os === 'android' && !system.isBrowser ? system.pixelRatio : undefined;

/** What `textShadowRadius` has to be for a shadow that is as soft as one of so many points in a browser. */
export function textShadowRadius(points: number): number {
  if (!pixels) return points;
  // Its blur has a deviation of 0.577 × + 0.5, that of browsers of a half. Without a radius it draws no shadow.
  return Math.max(((points * pixels) / 2 - 0.5) / 0.577, 0.1);
}

interface TextShadow {
  color?: string;
  radius: number;
  x?: number;
  y?: number;
}

/** In points. */
export const textShadow = ({ color, radius, x = 0, y = 0 }: TextShadow): TextStyle => ({
  textShadowColor: color,
  textShadowRadius: textShadowRadius(radius),
  textShadowOffset: { width: x * (pixels ?? 1), height: y * (pixels ?? 1) },
});

/** In whole pixels: otherwise Android may cut something off at the foot. */
const wholePixels = (length: number) => Math.ceil(length * (pixels ?? 1)) / (pixels ?? 1);

/** How far a text's shadow is seen beyond its characters where that needs room, in points. */
export function shadowReach(style: StyleProp<TextStyle>): number {
  const { textShadowRadius: radius, textShadowOffset: offset } = StyleSheet.flatten(style) ?? {};
  if (!radius || system.isBrowser) return 0;
  const soft = pixels ? 2 * (0.577 * radius + 0.5) : radius;
  const aside = Math.max(Math.abs(offset?.width ?? 0), Math.abs(offset?.height ?? 0));
  return wholePixels((soft + aside) / (pixels ?? 1));
}

/** How far letters of some fonts are seen above or below their lines, likewise. */
function letterReach(style: StyleProp<TextStyle>): number {
  const { fontFamily, fontSize = 14 } = StyleSheet.flatten(style) ?? {};
  return fontFamily && !system.isBrowser ? wholePixels(fontSize / 2) : 0;
}

const sides = { Top: 'Vertical', Right: 'Horizontal', Bottom: 'Vertical', Left: 'Horizontal' };

/**
 * A text's style with room for its shadow and for tall letters, which nothing around the text feels: phones cut them
 * off at the text's edge. Beside its lines Android cuts them off all the same.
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

/** `pointerEvents` of what is pressed by its words: the room around them would take the taps on what lies above or below. */
export const pressedByWords = system.isBrowser ? undefined : ('box-only' as const);
