import { Image } from 'react-native';

import type { Pictures } from './contracts';
import { editFile, savePicture, sizeOfPicture } from './drawnPictures';
import { exifLength, readExif, readSize } from './exif';
import { startLength } from './pictureBytes';
import { pictureCache } from './pictureCache';
import { cropInside, fitSquare } from './pictureSizes';
import { readableAddress, readStart } from './readableAddress';
import { system } from './system';

/**
 * Returns the size of a picture. On Android it is read from the file if possible, because decoding a photo takes about
 * 50 MB of memory. `Image.getSize` isn't used there, because earlier versions of React Native returned too small a size
 * for pictures of more than 2048 pixels. Version 0.86 returns the original size (`ImageLoaderModule.kt`).
 */
async function measure(uri: string) {
  if (system.os !== 'android') return Image.getSize(uri.startsWith('/') ? `file://${uri}` : uri);
  const file = await readableAddress(uri.startsWith('http') ? await pictureCache.cache(uri) : uri);
  const start = await readStart(file, exifLength).catch(() => undefined);
  return (start && (await readSize(start.buffer))) ?? editFile(file, sizeOfPicture);
}

export const pictures: Pictures = {
  measure,
  resize: (uri, { maxSide, enlarge, ...options }) =>
    editFile(uri, async (picture) => {
      const size = await sizeOfPicture(picture);
      return savePicture(picture.resize(fitSquare(size, maxSide, enlarge)), options);
    }),
  resizeTo: (uri, { width, height, ...options }) =>
    editFile(uri, (picture) => savePicture(picture.resize({ width, height }), options)),
  crop: (uri, area, { scaleTo, ...options } = {}) =>
    editFile(uri, async (picture) => {
      const { x, y, width, height } = cropInside(await sizeOfPicture(picture), area);
      const cropped = picture.crop({ originX: x, originY: y, width, height });
      return savePicture(scaleTo ? cropped.resize(scaleTo) : cropped, options);
    }),
  exif: async (uri) => readExif((await readStart(uri, exifLength)).buffer),
  readStart: (uri) => readStart(uri, startLength),
  ...pictureCache,
};
