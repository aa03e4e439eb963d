import type { TextStyle } from 'react-native';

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
