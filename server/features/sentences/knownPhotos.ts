/** Recognises photos of the library in the user's pictures, even if they were slightly cropped or brightened. */
import type { SentenceTag } from '@/api/sentences';

import { inPictureQueue, openPicture } from '../../openPicture';
import { listPhotos, readPhoto, type SamplePhoto } from '../../samples/pictures';

const size = { width: 12, height: 16 };

const thumbnailOf = (picture: Buffer): Promise<Buffer> =>
  openPicture(picture)
    .flatten({ background: '#fff' })
    .resize({ ...size, fit: 'fill' })
    .toColourspace('srgb')
    .raw()
    .toBuffer();

let thumbnails: Promise<[SamplePhoto, Buffer][]> | undefined;

/**
 * Computes thumbnails of all photos, at most two at a time. The queue lets other requests for pictures run in between.
 */
async function makeThumbnails() {
  const found: [SamplePhoto, Buffer][] = [];
  const photos = listPhotos().values();
  async function makeNext() {
    for (const photo of photos) {
      found.push([photo, await inPictureQueue(async () => thumbnailOf(await readPhoto(photo.file)))]);
    }
  }
  await Promise.all([makeNext(), makeNext()]);
  return found;
}

/**
 * The maximum difference between the thumbnails of the same photo, as the root mean square of the colour values (0 to
 * 255). Different photos of the library differ by 12 or more.
 */
const same = 10;

function difference(one: Buffer, other: Buffer): number {
  let sum = 0;
  for (let at = 0; at < one.length; at++) sum += (one[at] - other[at]) ** 2;
  return Math.sqrt(sum / one.length);
}

/** Returns the tags of a photo. What the photo shows counts most, followed by its categories in the library. */
export const tagsOfPhoto = ({ shows, categories, tags }: SamplePhoto): SentenceTag[] =>
  [shows, categories, tags].flatMap((words, index) =>
    words.map((tag_name) => ({ tag_name, tag_confidence: 90 - 30 * index })),
  );

/** Returns the photo of the library that a picture shows; undefined for the user's own photos. */
export async function findKnownPhoto(picture: Buffer): Promise<SamplePhoto | undefined> {
  thumbnails ??= makeThumbnails();
  const thumbnail = await thumbnailOf(picture);
  const known = (await thumbnails).find(([, other]) => difference(thumbnail, other) < same);
  return known?.[0];
}
