/** Smaller copies of pictures, as the image host makes them, and the browser's file server too. */
import { Platform } from 'react-native';

import type { PictureSize } from './contracts';

interface Look {
  quality?: number;
  format?: 'webp';
}

interface Copy extends Partial<PictureSize>, Look {
  /** It covers its width and height; otherwise it fits into them. */
  covers?: boolean;
}

const usual: Look = Platform.OS === 'android' ? { quality: 70, format: 'webp' } : { quality: 75 };

/** The address of a smaller copy, in place of one that is named already. An animated picture stays as it is otherwise. */
export function copyOf(address: string, { width, height, covers, ...look }: Copy): string {
  const { quality, format }: Look = look.quality ? look : address.includes('.gif') ? {} : usual;
  const size = [covers && 'm_mfit', width && `w_${width}`, height && `h_${height}`].filter(Boolean).join();
  const steps = ['image', `resize,${size}`, quality && `quality,q_${quality}`, format && `format,${format}`];
  return `${address.split('?')[0]}?x-oss-process=${encodeURIComponent(steps.filter(Boolean).join('/'))}`;
}

/** Above this side a copy saves too little. */
const largestCopy = 2048;

/** Sizes grow in steps, so that a picture that is pinched a little needs no new copy. */
const step = (length: number) => Math.ceil(2 ** (Math.ceil(2 * Math.log2(Math.max(length, 64))) / 2));

/** The address of a copy that still covers so many pixels, whatever the picture's proportions. */
export function copyAddress(address: string, { width, height }: PictureSize): string {
  const [copyWidth, copyHeight] = [step(width), step(height)];
  const isPlain = /^[^?#]+\.(jpe?g|png|webp)$/i.test(address);
  if (!isPlain || Math.max(copyWidth, copyHeight) > largestCopy) return address;
  return copyOf(address, { width: copyWidth, height: copyHeight, covers: true, quality: 95 });
}

/** Android ends an app that draws more pixels than these. */
const mostPixels = 25_000_000;

export const isDrawable = ({ width, height }: PictureSize) => width * height <= mostPixels;

/** The size of a copy that it does draw. */
export function mostDrawable({ width, height }: PictureSize): PictureSize {
  const scale = Math.sqrt(mostPixels / (width * height));
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) };
}

/** The address of a picture that is to be seen as a whole and enlarged, or of a copy when it is too large for that. */
export const drawableAddress = (address: string, size: PictureSize): string =>
  isDrawable(size) ? address : copyAddress(address, { width: largestCopy, height: largestCopy });
