/** Compares the fingerprints of pictures, which `fingerprints.ts` computes. */

/**
 * Thresholds for the difference between two cells, on a scale from 0 to 255. Differences below `faint` come from
 * recompression; from `clear` on, they are visible.
 */
const faint = 5;
const clear = 8;

/**
 * Two pictures are similar if at most this many cells differ visibly. This allows for a logo in a corner, but not for
 * another text.
 */
const mostTouched = 10;

/** The minimum correlation of two fingerprints at which one picture may be an edited version of the other. */
const alike = 0.97;

/** Decodes a fingerprint and subtracts the average brightness from each cell. */
export function readCells(fingerprint: string): Float32Array {
  const cells = Float32Array.from(Buffer.from(fingerprint, 'base64'));
  let sum = 0;
  for (const cell of cells) sum += cell;
  const average = sum / cells.length;
  for (let index = 0; index < cells.length; index++) cells[index] -= average;
  return cells;
}

/**
 * Whether one picture may be an edited version of the other: brightened, faded, slightly cropped, or with text on it.
 */
function looksAlike(one: Float32Array, other: Float32Array): boolean {
  let [common, own, others] = [0, 0, 0];
  for (let index = 0; index < one.length; index++) {
    common += one[index] * other[index];
    own += one[index] ** 2;
    others += other[index] ** 2;
  }
  return common > alike * Math.sqrt(own * others);
}

/**
 * 'same': only recompressed. 'similar': only small parts differ. 'alike': one may be an edited version of the other.
 */
export type Likeness = 'same' | 'similar' | 'alike';

export function compare(one: Float32Array, other: Float32Array): Likeness | undefined {
  let [changed, touched] = [0, 0];
  for (let index = 0; index < one.length && touched <= mostTouched; index++) {
    const step = Math.abs(one[index] - other[index]);
    if (step >= faint) changed++;
    if (step >= clear) touched++;
  }
  if (changed === 0) return 'same';
  if (touched <= mostTouched) return 'similar';
  return looksAlike(one, other) ? 'alike' : undefined;
}

/** SQL that selects the pictures whose provenance was recorded after this one. */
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

/** For each fingerprint, returns the recorded pictures that it resembles. */
export const findMatches = (fingerprints: string[], recorded: Recorded[]): Match[][] =>
  fingerprints.map(readCells).map((picture) =>
    recorded.flatMap(({ id, cells }) => {
      const likeness = compare(picture, cells);
      return likeness ? { id, likeness } : [];
    }),
  );
