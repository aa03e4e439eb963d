import type { View } from 'react-native';

import { laidOut } from '@/editor/workbench/takePicture';
import { capture } from '@/platform/capture';
import { allCome, type nothingToCome } from '@/platform/ComingPicture';
import { pictures } from '@/platform/pictures';
import { wait } from '@/platform/promises';
import { whileWhole } from '@/platform/shrunkPictures';
import { API } from '@/services/endpoints';
import { Images } from '@/services/Images';

import { type ComposedPhoto, type Composition, longestFinished, writtenSentence } from './composition';

/** In pixels: the longest side of the photo that goes along with the finished picture. */
const longestPhoto = 1200;

async function contentOf({ uri, id, type }: ComposedPhoto): Promise<string> {
  if (type === 'library' && id) return `photo-${id}`;
  const { base64 } = await Images.resizeImage({ uri, resizeSize: longestPhoto });
  return base64!;
}

/** The finished picture, and all that the service keeps of it. Rejects when anything can't be read. */
export async function takeComposition(view: View, toCome: ReturnType<typeof nothingToCome>, composition: Composition) {
  const { photo } = composition;
  await allCome(toCome.picturesToCome);
  // A photo that is gone would be missing without a word.
  await pictures.measure(photo.uri);
  const original = await contentOf(photo);
  // Frames and handles of what was selected are no part of it.
  await laidOut();
  await wait(capture.drawingTime);
  const { uri } = await whileWhole(toCome.shrunkPictures, () => capture.view(view, { format: 'JPEG' }));
  const { base64: final = '', ...image } = await Images.resizeImage({
    uri,
    resizeSize: longestFinished,
    // At 100 a phone would encrypt three times as much, and stand still for seconds.
    quality: 90,
  });
  return { image, request: { original, final, sentence: JSON.stringify(writtenSentence(composition)) } };
}

type Kept = Awaited<ReturnType<typeof takeComposition>>['request'];

export const keepComposition = (data: Kept) => post({ url: API.saveWorks, data });
