/**
 * Validates the picture sizes that other users' apps have sent. They can be missing, or forged so that a picture pushes
 * everything else off the screen.
 */
import type { PictureSize } from '@/platform/contracts';

const LONGEST = 100;

/** Returns whether a picture can be displayed with the proportions of this size. */
export function hasShape({ width = 0, height = 0 }: Partial<PictureSize>): boolean {
  return width > 0 && height > 0 && width / height < LONGEST && height / width < LONGEST;
}

/** Returns the picture's size, or a square if the size is missing or implausible. */
export const shapeOf = ({ width, height }: PictureSize): PictureSize =>
  hasShape({ width, height }) ? { width, height } : { width: 1, height: 1 };
