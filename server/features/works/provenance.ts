/** Finds out whether the provenance of a picture has been recorded (溯源). */
import { type Call, type Feature, on, Refusal } from '../../contracts';
import { api } from '../../endpoints';
import { text } from '../../input';
import { fingerprintOf } from './fingerprints';
import { compareWithRecorded, comparing, type Found } from './minting';
import { showWorks } from './records';

const mostSimilar = 20;

/** The limits for uploading a photo in its original size, as Base64. */
const photoLimits = { bytes: 40_000_000, text: 36_000_000 };

const show = (call: Call, found: Found[]) => ({
  works: showWorks(call, [...new Set(found.map(({ worksId }) => worksId))].slice(0, mostSimilar)),
  similars: found.map(({ nftKey }) => nftKey),
});

export const provenance: Feature = {
  name: 'provenance',
  endpoints: [
    on(
      api.works.nftCheck,
      async (data, call) => {
        call.requireUser();
        const fingerprint = await fingerprintOf(Buffer.from(text(data.base64), 'base64')).catch(() => {
          throw new Refusal('图片打不开，请换一张');
        });
        const findLike = await compareWithRecorded(call.service, [fingerprint]);
        return () => {
          const found = findLike()[0].filter(({ isPublic }) => isPublic);
          const same = found.filter(({ likeness }) => likeness === 'same');
          const isNFT = same.length > 0;
          return { isNFT, hasSimilar: !isNFT && found.length > 0, ...show(call, isNFT ? same : found) };
        };
      },
      photoLimits,
    ),
  ],
  routes: (app, service) => void app.addHook('onClose', () => comparing(service).end()),
};
