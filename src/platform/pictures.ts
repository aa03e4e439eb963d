import { File, FileMode } from 'expo-file-system';
import { ImageManipulator, SaveFormat, type ImageManipulatorContext } from 'expo-image-manipulator';
import { Image } from 'react-native';

import type { PictureFormat, Pictures } from './contracts';
import { exifLength, readExif } from './exif';
import { readableAddress } from './readableAddress';
import { pictureCache } from './pictureCache';
import { cropInside, fitSquare } from './pictureSizes';
import { system } from './system';

const address = (uri: string) => (uri.startsWith('/') ? `file://${uri}` : uri);

const edit = async (uri: string) => ImageManipulator.manipulate(address(await readableAddress(uri)));

/** The picture, ready to be edited, and its size as it is shown. */
async function open(uri: string) {
  const picture = await edit(uri);
  const { width, height } = await picture.renderAsync();
  return { picture, size: { width, height } };
}

/** Android's own answer is too small for files of more than 2048 pixels: it has shrunk them before. */
async function measure(uri: string) {
  const isShrunk = system.os === 'android' && !uri.startsWith('http');
  return isShrunk ? (await open(uri)).size : Image.getSize(address(uri));
}

interface SaveOptions {
  format?: PictureFormat;
  quality?: number;
}

async function save(picture: ImageManipulatorContext, { format = 'JPEG', quality = 100 }: SaveOptions = {}) {
  const drawn = await picture.renderAsync();
  const { uri, width, height } = await drawn.saveAsync({
    format: format === 'PNG' ? SaveFormat.PNG : SaveFormat.JPEG,
    compress: quality / 100,
  });
  return { uri, width, height };
}

export const pictures: Pictures = {
  measure,
  async resize(uri, { maxSide, enlarge, ...options }) {
    const { picture, size } = await open(uri);
    return save(picture.resize(fitSquare(size, maxSide, enlarge)), options);
  },
  resizeTo: async (uri, { width, height, ...options }) => save((await edit(uri)).resize({ width, height }), options),
  async crop(uri, area, { scaleTo, ...options } = {}) {
    const { picture, size } = await open(uri);
    const { x, y, width, height } = cropInside(size, area);
    const cropped = picture.crop({ originX: x, originY: y, width, height });
    return save(scaleTo ? cropped.resize(scaleTo) : cropped, options);
  },
  async exif(uri) {
    const file = new File(address(await readableAddress(uri)));
    // Android gives out the pictures of its library only whole.
    if (file.uri.startsWith('content:')) return readExif((await file.bytes()).buffer);
    const handle = file.open(FileMode.ReadOnly);
    try {
      return await readExif(handle.readBytes(exifLength).buffer);
    } finally {
      handle.close();
    }
  },
  ...pictureCache,
};
