/**
 * What a picture looks like, in a few bytes: the brightness of its cells. It stays nearly the same when
 * the picture is saved anew, made smaller or brighter, and tells one text on a plain ground from another.
 */
import { openPicture } from '../../openPicture';

const side = 16;

/** Steps of 256 between two cells: within the first a picture was only saved anew, from the second on one sees it. */
const faint = 5;
const clear = 8;

/** So many cells may look different in a similar picture: a mark in a corner, not another text. */
const mostTouched = 10;

export async function fingerprintOf(picture: Buffer): Promise<string> {
  const cells = openPicture(picture).autoOrient().flatten({ background: '#fff' }).greyscale();
  return (await cells.resize(side, side, { fit: 'fill' }).raw().toBuffer()).toString('base64');
}

/** The cells, each against the whole. */
function readCells(fingerprint: string): number[] {
  const cells = [...Buffer.from(fingerprint, 'base64')];
  const average = cells.reduce((sum, cell) => sum + cell, 0) / cells.length;
  return cells.map((cell) => cell - average);
}

/** From this share on two pictures have their light and dark in the same places. */
const alike = 0.97;

/** Whether one may have been made of the other: brightened, faded, cut a little at the edges, or written on. */
export function looksAlike(one: string, other: string): boolean {
  const [cells, others] = [readCells(one), readCells(other)];
  const common = cells.reduce((sum, cell, place) => sum + cell * others[place], 0);
  return common > alike * Math.hypot(...cells) * Math.hypot(...others);
}

export type Likeness = 'same' | 'similar' | 'other';

export function compare(one: string, other: string): Likeness {
  const cells = readCells(other);
  const steps = readCells(one).map((cell, place) => Math.abs(cell - cells[place]));
  if (steps.every((step) => step < faint)) return 'same';
  return steps.filter((step) => step >= clear).length <= mostTouched ? 'similar' : 'other';
}
