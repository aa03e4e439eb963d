import { Screen } from '@/theme/Screen';

import type { Size } from '../component';

/** How a mask covers a canvas: a square in the middle, and plain bands beside it. In whole points. */
export interface MaskBands extends Size {
  square: number;
  /** Left and right of the square. */
  sideBand: number;
  topBand: number;
  /** A little more than the rest, so that no line of the photo shows below it. */
  lowerBand: number;
}

export function maskBands(canvas: Size): MaskBands {
  const [width, height] = [canvas.width / Screen.pixelRatio, canvas.height / Screen.pixelRatio];
  const square = Math.ceil(Math.min(width, height));
  const topBand = Math.ceil(Math.max(height - width, 0) / 2);
  return {
    width: Math.ceil(width),
    height: Math.ceil(height),
    square,
    sideBand: Math.ceil(Math.max(width - height, 0) / 2),
    topBand,
    lowerBand: Math.ceil(height) - topBand - square + 2,
  };
}
