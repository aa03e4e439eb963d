import type { View } from 'react-native';

import type { PictureSize } from './contracts';
import { besideColumn } from './system';

/** Returns the position of a view within the app, and its size, in points. */
export function placeOf(view: View): Promise<PictureSize & { x: number; y: number }> {
  return new Promise((resolve) =>
    view.measureInWindow((x, y, width, height) => resolve({ x: x - besideColumn(), y, width, height })),
  );
}
