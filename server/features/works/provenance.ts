/** Whether the origin of a picture is on record. */
import { setImmediate } from 'node:timers/promises';
import type { Database } from 'better-sqlite3';

import { type Call, type Feature, on, Refusal } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { text } from '../../input';
import { compare, fingerprintOf, looksAlike, readCells } from './fingerprints';
import { showWorks } from './records';

const mostSimilar = 20;

/** A photo as the phone has taken it, as Base64. */
const photoLimits = { bytes: 40_000_000, text: 36_000_000 };

interface Recorded {
  worksId: number;
  position: number;
  nftKey: string;
  fingerprint: string;
}

/** So many are compared before it is the turn of other requests: about a millisecond. */
const stretch = 1000;

/** Pictures of public works that are the same as this one, and such that look like it. */
async function compareAll(db: Database, fingerprint: string) {
  const picture = readCells(fingerprint);
  const [same, similar]: Recorded[][] = [[], []];
  const next = sql<Recorded>(
    db,
    `SELECT worksId, position, nftKey, fingerprint FROM worksImages JOIN works ON works.id = worksId
     WHERE nftKey IS NOT NULL AND isPublic = 1 AND (worksId, position) > (?, ?) ORDER BY worksId, position LIMIT ${stretch}`,
  );
  let recorded: Recorded[] = [];
  do {
    const last = recorded.at(-1);
    recorded = next.all(last?.worksId ?? 0, last?.position ?? 0);
    for (const other of recorded) {
      const cells = readCells(other.fingerprint);
      const likeness = compare(picture, cells);
      if (likeness === 'same') same.push(other);
      else if (likeness === 'similar' || looksAlike(picture, cells)) similar.push(other);
    }
    await setImmediate();
  } while (recorded.length === stretch);
  return { same, similar };
}

const show = (call: Call, found: Recorded[]) => ({
  works: showWorks(call, [...new Set(found.map(({ worksId }) => worksId))].slice(0, mostSimilar)),
  similars: found.map(({ nftKey }) => nftKey),
});

export const provenance: Feature = {
  name: 'provenance',
  endpoints: [
    on(api.works.nftCheck, async (data, call) => {
      call.requireUser();
      const fingerprint = await fingerprintOf(Buffer.from(text(data.base64), 'base64')).catch(() => {
        throw new Refusal('图片打不开，请换一张');
      });
      const { same, similar } = await compareAll(call.service.db, fingerprint);
      const isNFT = same.length > 0;
      return () => ({ isNFT, hasSimilar: !isNFT && similar.length > 0, ...show(call, isNFT ? same : similar) });
    }, photoLimits),
  ],
};
