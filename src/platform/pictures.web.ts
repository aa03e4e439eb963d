import type { Pictures } from './contracts';
import { measureImage, redraw } from './drawPicture.web';
import { exifLength, readExif } from './exif';
import { readBlob } from './fileStore.web';
import { startLength } from './pictureBytes';
import { pictureCache } from './pictureCache';
import { cropInside, fitSquare } from './pictureSizes';

const readStart = async (uri: string, length: number) => (await readBlob(uri)).slice(0, length).arrayBuffer();

export const pictures: Pictures = {
  measure: measureImage,
  resize: (uri, { maxSide, enlarge, ...options }) =>
    redraw(uri, (picture) => ({
      area: { x: 0, y: 0, ...picture },
      size: fitSquare(picture, maxSide, enlarge),
      ...options,
    })),
  resizeTo: (uri, { width, height, ...options }) =>
    redraw(uri, (picture) => ({ area: { x: 0, y: 0, ...picture }, size: { width, height }, ...options })),
  crop: (uri, wanted, { scaleTo, ...options } = {}) =>
    redraw(uri, (picture) => {
      const area = cropInside(picture, wanted);
      return { area, size: scaleTo ?? area, ...options };
    }),
  exif: async (uri) => readExif(await readStart(uri, exifLength)),
  readStart: async (uri) => new Uint8Array(await readStart(uri, startLength)),
  ...pictureCache,
};
