import { File, FileMode } from 'expo-file-system';
import { Image } from 'react-native';

import type { Pictures } from './contracts';
import { editPicture, savePicture, sizeOfPicture } from './drawnPictures';
import { exifLength, readExif } from './exif';
import { pictureCache } from './pictureCache';
import { cropInside, fitSquare } from './pictureSizes';
import { readableAddress } from './readableAddress';
import { system } from './system';
import { heicMark, isHeic } from './wholePicture';

const address = (uri: string) => (uri.startsWith('/') ? `file://${uri}` : uri);

const edit = async <Result>(uri: string, change: Parameters<typeof editPicture<Result>>[1]) =>
  editPicture(address(await readableAddress(uri)), change);

/** Android's own answer is too small for files of more than 2048 pixels: it has shrunk them before. */
async function measure(uri: string) {
  const isShrunk = system.os === 'android' && !uri.startsWith('http');
  return isShrunk ? edit(uri, sizeOfPicture) : Image.getSize(address(uri));
}

/** So many bytes from a file's beginning, or all. */
async function readStart(uri: string, length: number): Promise<Uint8Array<ArrayBuffer>> {
  const file = new File(address(await readableAddress(uri)));
  // Android gives out the pictures of its library only whole.
  if (file.uri.startsWith('content:')) return file.bytes();
  const handle = file.open(FileMode.ReadOnly);
  try {
    return handle.readBytes(length);
  } finally {
    handle.close();
  }
}

export const pictures: Pictures = {
  measure,
  resize: (uri, { maxSide, enlarge, ...options }) =>
    edit(uri, async (picture) => {
      const size = await sizeOfPicture(picture);
      return savePicture(picture.resize(fitSquare(size, maxSide, enlarge)), options);
    }),
  resizeTo: (uri, { width, height, ...options }) =>
    edit(uri, (picture) => savePicture(picture.resize({ width, height }), options)),
  crop: (uri, area, { scaleTo, ...options } = {}) =>
    edit(uri, async (picture) => {
      const { x, y, width, height } = cropInside(await sizeOfPicture(picture), area);
      const cropped = picture.crop({ originX: x, originY: y, width, height });
      return savePicture(scaleTo ? cropped.resize(scaleTo) : cropped, options);
    }),
  exif: async (uri) => readExif((await readStart(uri, exifLength)).buffer),
  isHeic: async (uri) => isHeic(await readStart(uri, heicMark)),
  ...pictureCache,
};
