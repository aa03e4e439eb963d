/** Compares what pictures look like: the fingerprints of `fingerprints.ts`. */

/** Steps of 256 between two cells: within the first a picture was only saved anew, from the second on one sees it. */
const faint = 5;
const clear = 8;

/** So many cells may look different in a similar picture: a mark in a corner, not another text. */
const mostTouched = 10;

/** From this share on two pictures have their light and dark in the same places. */
const alike = 0.97;

/** The cells, each against the whole. */
export function readCells(fingerprint: string): Float32Array {
  const cells = Float32Array.from(Buffer.from(fingerprint, 'base64'));
  let sum = 0;
  for (const cell of cells) sum += cell;
  const average = sum / cells.length;
  for (let place = 0; place < cells.length; place++) cells[place] -= average;
  return cells;
}

/** Whether one may have been made of the other: brightened, faded, cut a little at the edges, or written on. */
function looksAlike(one: Float32Array, other: Float32Array): boolean {
  let [common, own, others] = [0, 0, 0];
  for (let place = 0; place < one.length; place++) {
    common += one[place] * other[place];
    own += one[place] ** 2;
    others += other[place] ** 2;
  }
  return common > alike * Math.sqrt(own * others);
}

/** "alike" is less than similar: one may only have been made of the other. */
export type Likeness = 'same' | 'similar' | 'alike';

export function compare(one: Float32Array, other: Float32Array): Likeness | undefined {
  let [changed, touched] = [0, 0];
  for (let place = 0; place < one.length && touched <= mostTouched; place++) {
    const step = Math.abs(one[place] - other[place]);
    if (step >= faint) changed++;
    if (step >= clear) touched++;
  }
  if (changed === 0) return 'same';
  if (touched <= mostTouched) return 'similar';
  return looksAlike(one, other) ? 'alike' : undefined;
}

/** SQL: the pictures whose origin was recorded after this one. */
export const recordedSince = `
  SELECT id, fingerprint FROM recordedImages JOIN worksImages USING (worksId, position) WHERE id > ? ORDER BY id`;

export interface RecordedRow {
  id: number;
  fingerprint: string;
}

export interface Recorded {
  id: number;
  cells: Float32Array;
}

export const readRecorded = ({ id, fingerprint }: RecordedRow): Recorded => ({ id, cells: readCells(fingerprint) });

export interface Match {
  id: number;
  likeness: Likeness;
}

/** Which of the recorded pictures are like each of these. */
export const findMatches = (fingerprints: string[], recorded: Recorded[]): Match[][] =>
  fingerprints.map(readCells).map((picture) =>
    recorded.flatMap(({ id, cells }) => {
      const likeness = compare(picture, cells);
      return likeness ? { id, likeness } : [];
    }),
  );
