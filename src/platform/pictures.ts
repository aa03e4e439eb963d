import { Image } from 'react-native';

import type { Pictures, PictureSize } from './contracts';
import { editFile, savePicture, sizeOfPicture } from './drawnPictures';
import { exifLength, readExif, readSize } from './exif';
import { startLength } from './pictureBytes';
import { pictureCache } from './pictureCache';
import { cropInside, fitSquare } from './pictureSizes';
import { readableAddress, readStart } from './readableAddress';
import { system } from './system';

/** Returns the size that a JPEG or PNG file states in its header. */
async function sizeInFile(file: string): Promise<PictureSize | undefined> {
  const start = await readStart(file, exifLength).catch(() => undefined);
  return start && readSize(start.buffer);
}

/**
 * Returns the size of a picture. Android's own function returns too small a size for pictures of more than 2048 pixels,
 * because it downsamples them first. The size is read from the file if possible, because decoding a photo takes about
 * 50 MB of memory.
 */
async function measure(uri: string) {
  if (system.os !== 'android') return Image.getSize(uri.startsWith('/') ? `file://${uri}` : uri);
  const file = await readableAddress(uri.startsWith('http') ? await pictureCache.cache(uri) : uri);
  return (await sizeInFile(file)) ?? editFile(file, sizeOfPicture);
}

/**
 * Returns the scale of a decoded picture. Android decodes the largest photos with half their width and height
 * (`scripts/phones/mends.js`).
 */
async function scaleOfDecoded(uri: string, decoded: PictureSize): Promise<number> {
  const whole = system.os === 'android' && (await sizeInFile(uri));
  return whole ? decoded.width / whole.width : 1;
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
      const decoded = await sizeOfPicture(picture);
      const scale = await scaleOfDecoded(uri, decoded);
      const { x, y, width, height } = cropInside(decoded, {
        x: area.x * scale,
        y: area.y * scale,
        width: area.width * scale,
        height: area.height * scale,
      });
      const cropped = picture.crop({ originX: x, originY: y, width, height });
      return savePicture(scaleTo ? cropped.resize(scaleTo) : cropped, options);
    }),
  exif: async (uri) => readExif((await readStart(uri, exifLength)).buffer),
  readStart: (uri) => readStart(uri, startLength),
  ...pictureCache,
};
