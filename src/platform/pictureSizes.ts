import type { PictureSize } from './contracts';

/**
 * The shortest side of a picture that the album shows, in pixels. Smaller pictures are lines and dots that other apps
 * have left behind.
 */
export const leastSide = 10;

/** Returns the size of a picture scaled to fit a square of `side` pixels. Width and height are at least one pixel. */
export function fitSquare({ width, height }: PictureSize, side: number, enlarge = false): PictureSize {
  const scale = side / Math.max(width, height);
  if (scale >= 1 && !enlarge) return { width, height };
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
}

type Area = PictureSize & { x: number; y: number };

/** Returns the part of an area that is inside the picture, in whole pixels. */
export function cropInside(picture: PictureSize, area: Area): Area {
  const x = Math.min(Math.max(0, Math.round(area.x)), picture.width - 1);
  const y = Math.min(Math.max(0, Math.round(area.y)), picture.height - 1);
  return {
    x,
    y,
    width: Math.max(1, Math.min(Math.round(area.x + area.width), picture.width) - x),
    height: Math.max(1, Math.min(Math.round(area.y + area.height), picture.height) - y),
  };
}
