import { File } from 'expo-file-system';
import { ImageManipulator, SaveFormat, type ImageManipulatorContext } from 'expo-image-manipulator';
import { Image } from 'react-native';

import type { PictureFormat, Pictures } from './contracts';
import { exifLength, readExif } from './exif';
import { readableAddress } from './photoLibrary';
import { pictureCache } from './pictureCache';
import { cropInside, fitSquare } from './pictureSizes';

const address = (uri: string) => (uri.startsWith('/') ? `file://${uri}` : uri);

const measure = (uri: string) => Image.getSize(address(uri));

const edit = async (uri: string) => ImageManipulator.manipulate(address(await readableAddress(uri)));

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
    const size = fitSquare(await measure(uri), maxSide, enlarge);
    return save((await edit(uri)).resize(size), options);
  },
  resizeTo: async (uri, { width, height, ...options }) => save((await edit(uri)).resize({ width, height }), options),
  async crop(uri, area, { scaleTo, ...options } = {}) {
    const { x, y, width, height } = cropInside(await measure(uri), area);
    const cropped = (await edit(uri)).crop({ originX: x, originY: y, width, height });
    return save(scaleTo ? cropped.resize(scaleTo) : cropped, options);
  },
  async exif(uri) {
    const handle = new File(address(await readableAddress(uri))).open();
    try {
      return await readExif(handle.readBytes(exifLength).buffer);
    } finally {
      handle.close();
    }
  },
  ...pictureCache,
};
