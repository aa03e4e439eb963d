/** Pictures whose origin is recorded: each has a key of its own, and nobody records the same one again. */
import { randomBytes } from 'node:crypto';

import type { Service } from '../../contracts';
import { sql } from '../../database';
import { compare, readCells } from './fingerprints';

export interface Finding {
  /** The picture is recorded already. */
  isNFT: boolean;
  /** One that looks like it is. */
  hasSimilar: boolean;
}

export const newKey = () => randomBytes(16).toString('hex');

/** What is recorded of pictures like these, but for those of one work. */
export function findMinted({ db }: Service, fingerprints: string[], exceptWorksId = 0): Finding[] {
  if (fingerprints.length === 0) return [];
  const minted = sql<{ fingerprint: string }>(
    db,
    'SELECT fingerprint FROM worksImages WHERE nftKey IS NOT NULL AND worksId <> ?',
  ).all(exceptWorksId);
  const pictures = fingerprints.map(readCells);
  const findings = pictures.map((): Finding => ({ isNFT: false, hasSimilar: false }));
  for (const { fingerprint } of minted) {
    const cells = readCells(fingerprint);
    pictures.forEach((picture, place) => {
      const likeness = compare(picture, cells);
      if (likeness === 'same') findings[place].isNFT = true;
      if (likeness === 'similar') findings[place].hasSimilar = true;
    });
  }
  return findings;
}
