import { Image } from 'react-native';

import type { Pictures } from './contracts';
import { editFile, savePicture, sizeOfPicture } from './drawnPictures';
import { exifLength, readExif } from './exif';
import { pictureCache } from './pictureCache';
import { cropInside, fitSquare } from './pictureSizes';
import { readStart } from './readableAddress';
import { system } from './system';
import { isHeic, kindMark } from './wholePicture';

/** Android's own answer is too small for files of more than 2048 pixels: it has shrunk them before. */
async function measure(uri: string) {
  const isShrunk = system.os === 'android' && !uri.startsWith('http');
  return isShrunk ? editFile(uri, sizeOfPicture) : Image.getSize(uri.startsWith('/') ? `file://${uri}` : uri);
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
  isHeic: async (uri) => isHeic(await readStart(uri, kindMark)),
  ...pictureCache,
};
