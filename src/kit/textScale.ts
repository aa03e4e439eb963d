import { Screen } from '@/theme/Screen';

export interface ScaleLimits {
  /** The maximum factor by which the user's text scale can enlarge this text. */
  maxScale?: number;
  /** The text has a fixed size, whatever the user's text scale and the width of the screen. */
  withoutScale?: boolean;
}

/** Returns the factor for font sizes and line heights when the user has chosen `userScale`. */
export function effectiveScale(userScale: number, { maxScale, withoutScale }: ScaleLimits): number {
  if (withoutScale) return 1;
  return Math.min(userScale, maxScale ?? userScale) * Screen.sizeScale;
}

/**
 * Returns the scaled length, rounded up to whole points. The tolerance absorbs rounding errors of products such as 10 ×
 * 1.1.
 */
export function scaled(length: number, scale: number): number {
  return Math.ceil(length * scale - 1e-6);
}
