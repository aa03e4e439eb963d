import type { Size } from '../../../component';
import type { ImageRecord } from '../image/record';

/** A decorative line: a picture that is repeated along the line. */
export interface LineRecord extends Omit<ImageRecord, 'type'> {
  type: 'line';
}

const usualSize: Size = { width: 250, height: 50 };

export const createLine = (picture: ImageRecord): LineRecord => ({
  ...picture,
  type: 'line',
  viewbox: usualSize,
  containerStyle: usualSize,
  disableShadow: true,
  disableBorder: true,
});

const mostPieces = 60;

/**
 * The number of pieces that fill a line, and their size. Each piece is as high as the line. The number is even, so that
 * two pieces meet in the centre of the line.
 */
export function piecesOf({ width, height }: Size): { count: number; piece: Size } {
  const piece = { width: (height * usualSize.width) / usualSize.height, height };
  const count = piece.width > 0 ? 2 * Math.ceil(width / piece.width / 2 - 1e-6) : 0;
  return { count: Math.min(count, mostPieces), piece };
}
