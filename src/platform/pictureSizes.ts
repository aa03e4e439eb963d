import type { PictureSize } from './contracts';

/** The album shows nothing smaller: lines and dots left behind by other apps. */
export const leastSide = 10;

/** The size that fits a square of `side`, at least one pixel each way. */
export function fitSquare({ width, height }: PictureSize, side: number, enlarge = false): PictureSize {
  const scale = side / Math.max(width, height);
  if (scale >= 1 && !enlarge) return { width, height };
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
}

type Area = PictureSize & { x: number; y: number };

/** The whole pixels of an area that lie inside the picture. */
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
