import type { ReactNode } from 'react';

import type { PictureSize } from './contracts';

export interface LetterDrawingProps {
  children: ReactNode;
  /** The size of the drawing, in points. */
  size: PictureSize;
  /** How far the drawing extends beyond the left and top edges of the view that contains it, in points. */
  reach: number;
}
