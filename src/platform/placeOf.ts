import type { View } from 'react-native';

import type { PictureSize } from './contracts';
import { besideColumn } from './system';

/** Where a view lies in the app, in points. */
export function placeOf(view: View): Promise<PictureSize & { x: number; y: number }> {
  return new Promise((resolve) =>
    view.measureInWindow((x, y, width, height) => resolve({ x: x - besideColumn(), y, width, height })),
  );
}
