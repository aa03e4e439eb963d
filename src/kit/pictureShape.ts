/** Sizes as others tell them: they may be missing, or made up to push all else off the screen. */
import type { PictureSize } from '@/platform/contracts';

const LONGEST = 100;

/** Whether a picture can be shown in the shape that it is said to have. */
export function hasShape({ width = 0, height = 0 }: Partial<PictureSize>): boolean {
  return width > 0 && height > 0 && width / height < LONGEST && height / width < LONGEST;
}

/** The picture's shape, or a square. */
export const shapeOf = ({ width, height }: PictureSize): PictureSize =>
  hasShape({ width, height }) ? { width, height } : { width: 1, height: 1 };
