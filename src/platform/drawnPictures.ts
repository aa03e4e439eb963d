/** Edits pictures with expo-image-manipulator. A decoded photo takes about 50 MB of memory until it is released. */
import { ImageManipulator, type ImageManipulatorContext, SaveFormat } from 'expo-image-manipulator';

import type { PictureFormat, PictureSize } from './contracts';
import { readableAddress } from './readableAddress';

export async function whileHeld<Held extends { release(): void }, Result>(
  held: Held,
  work: (held: Held) => Result | Promise<Result>,
): Promise<Result> {
  try {
    return await work(held);
  } finally {
    held.release();
  }
}

/** Edits a picture, given by its address or as a frame of a video. Releases the decoded picture afterwards. */
export const editPicture = <Result>(
  source: Parameters<typeof ImageManipulator.manipulate>[0],
  edit: (picture: ImageManipulatorContext) => Promise<Result>,
) => whileHeld(ImageManipulator.manipulate(source), edit);

export const editFile = async <Result>(address: string, edit: (picture: ImageManipulatorContext) => Promise<Result>) =>
  editPicture(await readableAddress(address), edit);

/** Returns the size in which a picture is displayed, in pixels. */
export const sizeOfPicture = async (picture: ImageManipulatorContext): Promise<PictureSize> =>
  whileHeld(await picture.renderAsync(), ({ width, height }) => ({ width, height }));

export interface SaveOptions {
  format?: PictureFormat;
  quality?: number;
}

export const savePicture = async (
  picture: ImageManipulatorContext,
  { format = 'JPEG', quality = 100 }: SaveOptions = {},
) =>
  whileHeld(await picture.renderAsync(), async (drawn) => {
    const { uri, width, height } = await drawn.saveAsync({
      format: format === 'PNG' ? SaveFormat.PNG : SaveFormat.JPEG,
      compress: quality / 100,
    });
    return { uri, width, height };
  });
