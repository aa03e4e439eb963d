/** Pictures that the phone has decoded. A photo takes some 50 MB, until it is released. */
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

/** Of an address, or of a frame of a video. */
export const editPicture = <Result>(
  source: Parameters<typeof ImageManipulator.manipulate>[0],
  edit: (picture: ImageManipulatorContext) => Promise<Result>,
) => whileHeld(ImageManipulator.manipulate(source), edit);

export const editFile = async <Result>(address: string, edit: (picture: ImageManipulatorContext) => Promise<Result>) =>
  editPicture(await readableAddress(address), edit);

/** As it is shown. */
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
