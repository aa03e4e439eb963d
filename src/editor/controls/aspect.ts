import type { Size } from '../component';

/** Sizes that were scaled differ from the original proportions by the rounding of the computation. */
const TOLERANCE = 1e-6;

const aspectOf = (size?: Partial<Size> | null) => (size?.width && size.height ? size.width / size.height : 0);

/** Whether a component still has the proportions of its drawing. */
export function keepsAspect(size?: Partial<Size> | null, viewbox?: Partial<Size> | null): viewbox is Size {
  const aspect = aspectOf(viewbox);
  return aspect > 0 && Math.abs(aspectOf(size) - aspect) <= aspect * TOLERANCE;
}

/** A new width, and the height that goes with it. */
export const sizeForWidth = (width: number, viewbox: Size): Size => ({
  width,
  height: (viewbox.height / viewbox.width) * width,
});
