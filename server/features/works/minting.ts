/** Pictures whose origin is recorded: each has a key of its own, and nobody records the same one again. */
import { randomBytes } from 'node:crypto';

import type { Service } from '../../contracts';
import { sql } from '../../database';
import { compare } from './fingerprints';

export interface Finding {
  /** The picture is recorded already. */
  isNFT: boolean;
  /** One that looks like it is. */
  hasSimilar: boolean;
}

export const newKey = () => randomBytes(16).toString('hex');

/** What is recorded of pictures like these, but for those of one work. */
export function findMinted({ db }: Service, fingerprints: string[], exceptWorksId = 0): Finding[] {
  const minted = sql<{ fingerprint: string }>(
    db,
    'SELECT fingerprint FROM worksImages WHERE nftKey IS NOT NULL AND worksId <> ?',
  ).all(exceptWorksId);
  return fingerprints.map((fingerprint) => {
    const found = minted.map((other) => compare(fingerprint, other.fingerprint));
    return { isNFT: found.includes('same'), hasSimilar: found.includes('similar') };
  });
}
