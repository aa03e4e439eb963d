import type { ReactNode } from 'react';

import type { PictureSize } from './contracts';

export interface LetterDrawingProps {
  children: ReactNode;
  /** In points. */
  size: PictureSize;
  /** How far it begins before the box around it, in points. */
  reach: number;
}
