/** Measures how bright parts of a picture are, from 0 (black) to 255 (white). */
import { shadeGrid, type Shades } from '@/platform/pictureShades.types';

import type { Size } from '../component';
import type { Point } from './rotation';

type Box = Point & Size;

/** White text is readable on backgrounds up to this brightness, from 0 (black) to 255 (white). */
export const lightestGround = 145;

export const meanShade = (shades: Shades): number => shades.reduce((sum, shade) => sum + shade, 0) / shades.length;

/**
 * The average brightness of the part of a picture that is under a box. The picture has the proportions of `shape`. It
 * is centred in `place` and covers it, like `resizeMode: 'cover'`.
 */
export function shadeUnder(box: Box, shades: Shades, place: Box, shape: Size = place): number {
  const scale = Math.max(place.width / shape.width, place.height / shape.height);
  const fields = (start: number, length: number, corner: number, side: number, whole: number) => {
    const at = (edge: number) => Math.floor(((edge - corner - side / 2) / (scale * whole) + 0.5) * shadeGrid);
    const [first, last] = [at(start), at(start + length)].map((field) => Math.min(Math.max(field, 0), shadeGrid - 1));
    return Array.from({ length: last - first + 1 }, (_, step) => first + step);
  };
  const columns = fields(box.x, box.width, place.x, place.width, shape.width);
  const rows = fields(box.y, box.height, place.y, place.height, shape.height);
  return meanShade(rows.flatMap((row) => columns.map((column) => shades[row * shadeGrid + column])));
}
