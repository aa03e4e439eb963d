/** Whether the origin of a picture is on record. */
import { type Call, type Feature, on, Refusal } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { text } from '../../input';
import { compare, fingerprintOf, looksAlike } from './fingerprints';
import { showWorks } from './records';

const mostSimilar = 20;

/** A photo as the phone has taken it, as Base64. */
const photoLimits = { bytes: 40_000_000, text: 36_000_000 };

function findRecorded(call: Call, fingerprint: string) {
  const recorded = sql<{ worksId: number; nftKey: string; fingerprint: string }>(
    call.service.db,
    'SELECT worksId, nftKey, fingerprint FROM worksImages WHERE nftKey IS NOT NULL',
  ).all();
  const find = (isFound: (other: string) => boolean) => {
    const found = recorded.filter((picture) => isFound(picture.fingerprint));
    // Private works stay unseen.
    const works = showWorks(call, [...new Set(found.map(({ worksId }) => worksId))].slice(0, mostSimilar));
    return { works, similars: found.map(({ nftKey }) => nftKey) };
  };
  const same = find((other) => compare(fingerprint, other) === 'same');
  if (same.works.length > 0) return { isNFT: true, hasSimilar: false, ...same };
  const similar = find((other) => compare(fingerprint, other) === 'similar' || looksAlike(fingerprint, other));
  return { isNFT: false, hasSimilar: similar.works.length > 0, ...similar };
}

export const provenance: Feature = {
  name: 'provenance',
  endpoints: [
    on(api.works.nftCheck, async (data, call) => {
      const fingerprint = await fingerprintOf(Buffer.from(text(data.base64), 'base64')).catch(() => {
        throw new Refusal('图片打不开，请换一张');
      });
      return () => findRecorded(call, fingerprint);
    }, photoLimits),
  ],
};
