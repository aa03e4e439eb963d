/**
 * Calculates which part of a picture is visible in the crop window. Lengths on the screen are in points, lengths in the
 * picture in pixels.
 */
import type { PictureSize } from '@/platform/contracts';
import { keepInside, type Placement } from '@/widgets/zoom/placement';

/** The width and height of the crop window, in points. */
export const WINDOW = 250;

export const largestScale = 3;

/** Whether a picture is enlarged. The threshold is slightly above 1 because of rounding errors. */
export const isEnlarged = ({ scale }: Placement) => scale >= 1.001;

/** Returns the size of a picture at scale 1, at which its longer side is as long as the crop window. */
export function boxOf({ width, height }: PictureSize): PictureSize {
  const scale = WINDOW / Math.max(width, height);
  return { width: width * scale, height: height * scale };
}

/** Returns the scale at which a picture fills the crop window. */
export const fillingScale = ({ width, height }: PictureSize) => Math.max(width, height) / Math.min(width, height);

/** Returns the scale and position to which a picture slides when the gesture ends. */
export function settle(box: PictureSize, placement: Placement, leastScale: number): Placement {
  const scale = Math.min(Math.max(placement.scale, leastScale), largestScale * Math.max(1, leastScale));
  // The position belongs to the previous scale, so it has to be converted.
  const moved = { scale, x: (placement.x * scale) / placement.scale, y: (placement.y * scale) / placement.scale };
  return keepInside({ picture: box, frame: { width: WINDOW, height: WINDOW } }, moved);
}

/**
 * Returns the part of a picture that is visible in the crop window, in pixels. The part is at least one pixel wide and
 * high.
 */
export function areaOf(picture: PictureSize, { scale, x, y }: Placement) {
  const box = boxOf(picture);
  const pixelsPerPoint = picture.width / (box.width * scale);
  const along = (length: number, size: number, offset: number) => {
    const middle = (length * scale) / 2 - offset;
    const start = Math.min(Math.max((middle - WINDOW / 2) * pixelsPerPoint, 0), size - 1);
    const end = Math.min((middle + WINDOW / 2) * pixelsPerPoint, size);
    return { start, length: Math.max(end - start, 1) };
  };
  const [across, down] = [along(box.width, picture.width, x), along(box.height, picture.height, y)];
  return { x: across.start, y: down.start, width: across.length, height: down.length };
}
