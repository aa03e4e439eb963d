import type { ReactElement } from 'react';

import type { LetterDrawingProps } from './LetterDrawing.types';

interface Shadow {
  /** The standard deviation of the blur, in points. */
  softness: number;
  /** The number of points per unit of the drawing. */
  unit?: number;
  /** The offset of the shadow, in units of the drawing. */
  x?: number;
  y?: number;
  color?: string;
  opacity?: number;
  /**
   * How many times the shadow is applied, each time to the previous result. Thin lines cast a faint shadow, which this
   * makes stronger.
   */
  times?: number;
}

export interface SoftShadowProps extends Shadow {
  /** The element that casts the shadow. */
  children: ReactElement<{ filter?: string }>;
}

export interface ShadowBelowProps extends Omit<Shadow, 'unit'>, Omit<LetterDrawingProps, 'children'> {
  /** The whole drawing that casts the shadow. */
  children: ReactElement;
}
