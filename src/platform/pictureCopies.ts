/** Smaller copies of pictures, as the image host makes them, and the browser's file server too. */
import type { PictureSize } from './contracts';

/** Above this side a copy saves too little. */
const largestCopy = 2048;

/** Sizes grow in steps, so that a picture that is pinched a little needs no new copy. */
const step = (length: number) => Math.ceil(2 ** (Math.ceil(2 * Math.log2(Math.max(length, 64))) / 2));

/** The address of a copy that still covers so many pixels, whatever the picture's proportions. */
export function copyAddress(address: string, { width, height }: PictureSize): string {
  const [copyWidth, copyHeight] = [step(width), step(height)];
  const isPlain = /^[^?#]+\.(jpe?g|png|webp)$/i.test(address);
  if (!isPlain || Math.max(copyWidth, copyHeight) > largestCopy) return address;
  return `${address}?x-oss-process=image/resize,m_mfit,w_${copyWidth},h_${copyHeight}/quality,q_95`;
}

/** Android ends an app that draws more pixels than these. */
const mostPixels = 25_000_000;

/** The address of a picture that is to be seen as a whole and enlarged, or of a copy when it is too large for that. */
export function drawableAddress(address: string, { width, height }: PictureSize): string {
  return width * height > mostPixels ? copyAddress(address, { width: largestCopy, height: largestCopy }) : address;
}
