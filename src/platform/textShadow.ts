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

/** How far a text's shadow is seen beyond its characters where that needs room, in points. */
export function shadowReach(style: StyleProp<TextStyle>): number {
  const { textShadowRadius: radius, textShadowOffset: offset } = StyleSheet.flatten(style) ?? {};
  if (!radius || system.isBrowser) return 0;
  const soft = pixels ? 2 * (0.577 * radius + 0.5) : radius;
  const aside = Math.max(Math.abs(offset?.width ?? 0), Math.abs(offset?.height ?? 0));
  // In whole pixels: otherwise Android may cut it off at the foot.
  return Math.ceil(soft + aside) / (pixels ?? 1);
}

const sides = { Top: 'Vertical', Right: 'Horizontal', Bottom: 'Vertical', Left: 'Horizontal' };

/**
 * A text's style with room for its shadow, which nothing around the text feels: phones cut it off at the text's edge.
 * Beside its lines Android cuts it off all the same.
 */
export function withShadowRoom(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  const reach = shadowReach(style);
  if (!reach) return style;
  const given = StyleSheet.flatten(style) as Record<string, unknown>;
  const grown = (name: string, by: number) =>
    Object.entries(sides).map(([side, axis]) => {
      const length = given[name + side] ?? given[name + axis] ?? given[name];
      return [name + side, (Number(length) || 0) + by];
    });
  const room = Object.fromEntries([...grown('padding', reach), ...grown('margin', -reach)]);
  return [style, room, { boxSizing: 'content-box' }];
}
