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
export function readCells(fingerprint: string): Float32Array {
  const cells = Float32Array.from(Buffer.from(fingerprint, 'base64'));
  let sum = 0;
  for (const cell of cells) sum += cell;
  const average = sum / cells.length;
  for (let place = 0; place < cells.length; place++) cells[place] -= average;
  return cells;
}

/** From this share on two pictures have their light and dark in the same places. */
const alike = 0.97;

/** Whether one may have been made of the other: brightened, faded, cut a little at the edges, or written on. */
export function looksAlike(one: Float32Array, other: Float32Array): boolean {
  let [common, own, others] = [0, 0, 0];
  for (let place = 0; place < one.length; place++) {
    common += one[place] * other[place];
    own += one[place] ** 2;
    others += other[place] ** 2;
  }
  return common > alike * Math.sqrt(own * others);
}

export type Likeness = 'same' | 'similar' | 'other';

export function compare(one: Float32Array, other: Float32Array): Likeness {
  let [changed, touched] = [0, 0];
  for (let place = 0; place < one.length && touched <= mostTouched; place++) {
    const step = Math.abs(one[place] - other[place]);
    if (step >= faint) changed++;
    if (step >= clear) touched++;
  }
  if (changed === 0) return 'same';
  return touched <= mostTouched ? 'similar' : 'other';
}
