/** Which part of a picture its window frames. Lengths on the screen are points, those in the picture pixels. */
import type { PictureSize } from '@/platform/contracts';
import { keepInside, type Placement } from '@/widgets/zoom/placement';

/** The side of the window. */
export const WINDOW = 250;

export const largestScale = 3;

/** From here on the picture counts as enlarged. */
export const isEnlarged = ({ scale }: Placement) => scale >= 1.001;

/** The picture as it is drawn at scale 1: whole, with its longer side as long as the window. */
export function boxOf({ width, height }: PictureSize): PictureSize {
  const scale = WINDOW / Math.max(width, height);
  return { width: width * scale, height: height * scale };
}

/** The scale at which the picture fills the window. */
export const fillingScale = ({ width, height }: PictureSize) => Math.max(width, height) / Math.min(width, height);

/** Where a picture comes to rest when the fingers let it go. */
export function settle(box: PictureSize, placement: Placement, leastScale: number): Placement {
  const scale = Math.min(Math.max(placement.scale, leastScale), largestScale * Math.max(1, leastScale));
  // It was moved at another scale.
  const moved = { scale, x: (placement.x * scale) / placement.scale, y: (placement.y * scale) / placement.scale };
  return keepInside({ picture: box, frame: { width: WINDOW, height: WINDOW } }, moved);
}

/** The framed part of the picture; at least a pixel. */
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
