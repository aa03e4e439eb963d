/** Photos of the library are known again, also when somebody has cut or lit them a little. */
import type { SentenceTag } from '@/api/sentences';

import { inPictureQueue, openPicture } from '../../openPicture';
import { listPhotos, readPhoto, type SamplePhoto } from '../../samples/pictures';

const size = { width: 12, height: 16 };

const lookAt = (picture: Buffer): Promise<Buffer> =>
  openPicture(picture)
    .flatten({ background: '#fff' })
    .resize({ ...size, fit: 'fill' })
    .toColourspace('srgb')
    .raw()
    .toBuffer();

let looks: Promise<[SamplePhoto, Buffer][]> | undefined;

/** Two go through the photos, one by one, and let other pictures and files in between. */
async function lookAtAll() {
  const found: [SamplePhoto, Buffer][] = [];
  const photos = listPhotos().values();
  async function lookAtNext() {
    for (const photo of photos) {
      found.push([photo, await inPictureQueue(async () => lookAt(await readPhoto(photo.file)))]);
    }
  }
  await Promise.all([lookAtNext(), lookAtNext()]);
  return found;
}

/** How much two colours differ on average, of 255. Two photos of the library differ by 12 or more. */
const same = 10;

function difference(one: Buffer, other: Buffer): number {
  let sum = 0;
  for (let at = 0; at < one.length; at++) sum += (one[at] - other[at]) ** 2;
  return Math.sqrt(sum / one.length);
}

/** What it shows weighs most, then where it lies in the library. */
export const tagsOfPhoto = ({ shows, categories, tags }: SamplePhoto): SentenceTag[] =>
  [shows, categories, tags].flatMap((words, place) =>
    words.map((tag_name) => ({ tag_name, tag_confidence: 90 - 30 * place })),
  );

/** Undefined for anybody's own photo. */
export async function findKnownPhoto(picture: Buffer): Promise<SamplePhoto | undefined> {
  looks ??= lookAtAll();
  const look = await lookAt(picture);
  const known = (await looks).find(([, other]) => difference(look, other) < same);
  return known?.[0];
}
