import { Screen } from '@/theme/Screen';

export interface ScaleLimits {
  /** The most that the user's text scale may enlarge this text. */
  maxScale?: number;
  /** Neither the user's scale nor the screen's width changes this text. */
  withoutScale?: boolean;
}

/** What a text's sizes are multiplied by, on a screen where the user chose `userScale`. */
export function effectiveScale(userScale: number, { maxScale, withoutScale }: ScaleLimits): number {
  if (withoutScale) return 1;
  return Math.min(userScale, maxScale ?? userScale) * Screen.sizeScale;
}

/** A length in whole points, rounded up. The tolerance is for products such as 10 × 1.1. */
export function scaled(length: number, scale: number): number {
  return Math.ceil(length * scale - 1e-6);
}
