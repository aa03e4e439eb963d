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

/** The longest side of the original photo that is uploaded together with the finished picture, in pixels. */
const longestPhoto = 1200;

async function contentOf({ uri, id, type }: ComposedPhoto): Promise<string> {
  if (type === 'library' && id) return `photo-${id}`;
  const { base64 } = await Images.resizeImage({ uri, resizeSize: longestPhoto });
  return base64!;
}

/** Captures the finished picture and returns it with the data for the service. Rejects if a file can't be read. */
export async function takeComposition(view: View, toCome: ReturnType<typeof nothingToCome>, composition: Composition) {
  const { photo } = composition;
  await allCome(toCome.picturesToCome);
  // Rejects if the photo's file no longer exists. The capture would succeed without the photo.
  await pictures.measure(photo.uri);
  const original = await contentOf(photo);
  // The border and the handles of the selected component must have disappeared before the capture.
  await laidOut(view);
  await wait(capture.drawingTime);
  const { uri } = await whileWhole(toCome.shrunkPictures, () => capture.view(view, { format: 'JPEG' }));
  const { base64: final = '', ...image } = await Images.resizeImage({
    uri,
    resizeSize: longestFinished,
    // With a quality of 100 the file would be three times as large, and its encryption would block a phone for seconds.
    quality: 90,
  });
  return { image, request: { original, final, sentence: JSON.stringify(writtenSentence(composition)) } };
}

type Kept = Awaited<ReturnType<typeof takeComposition>>['request'];

export const keepComposition = (data: Kept) => post({ url: API.saveWorks, data });
