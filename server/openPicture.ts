/** Pictures from outside are opened here: a small file may hold a picture that fills the memory. */
import sharp, { type Sharp, type SharpOptions } from 'sharp';

import { kindOf } from '@/platform/pictureBytes';
import { queue } from '@/platform/promises';

import { Refusal } from './contracts';

/** More than any phone's camera takes. */
export const mostPoints = 210_000_000;
const mostSeconds = 15;

/** Throws when the bytes are no picture that people may send. */
export function openPicture(source: Buffer | string, options?: SharpOptions): Sharp {
  if (Buffer.isBuffer(source) && !kindOf(source)) throw new Error('No picture');
  return sharp(source, { limitInputPixels: mostPoints, ...options }).timeout({ seconds: mostSeconds });
}

const queues = [queue(), queue()];
let turn = 0;

/** Works on two pictures at a time; the others wait. */
export const inPictureQueue = <Result>(work: () => Promise<Result>) => queues[turn++ % queues.length](work);

/** Draws a picture anew that came inside a request, as Base64; refuses whatever isn't one. */
export async function redraw(base64: string, change: (picture: Sharp) => Sharp): Promise<Buffer> {
  try {
    const bytes = Buffer.from(base64, 'base64');
    const picture = openPicture(bytes);
    // Browsers ignore the EXIF orientation of WebP files.
    return await change(kindOf(bytes) === 'webp' ? picture : picture.autoOrient()).toBuffer();
  } catch {
    throw new Refusal('这张图片无法使用，请换一张');
  }
}
