import type { ReactElement } from 'react';

import type { LetterDrawingProps } from './LetterDrawing.types';

interface Shadow {
  /** The deviation of its blur, in points. */
  softness: number;
  /** Points in a unit of the drawing. */
  unit?: number;
  /** In units of the drawing. */
  x?: number;
  y?: number;
  color?: string;
  opacity?: number;
  /** The first shadow can cast another one: thin lines cast little. */
  times?: number;
}

export interface SoftShadowProps extends Shadow {
  /** What casts it. */
  children: ReactElement<{ filter?: string }>;
}

export interface ShadowBelowProps extends Omit<Shadow, 'unit'>, Omit<LetterDrawingProps, 'children'> {
  /** All of the drawing that casts it. */
  children: ReactElement;
}
