import type { ReactElement } from 'react';

export interface SoftShadowProps {
  /** What casts it. */
  children: ReactElement<{ filter?: string }>;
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
