/**
 * Opens pictures from users with limits on size and time, because a small file can decode to a picture that exhausts
 * the memory.
 */
import sharp, { type Sharp, type SharpOptions } from 'sharp';

import { kindOf } from '@/platform/pictureBytes';
import { queue } from '@/platform/promises';

import { Refusal } from './contracts';

// The cache keeps files open, and Windows doesn't delete open files.
if (process.platform === 'win32') sharp.cache(false);

/** The largest number of pixels of a picture. No phone camera exceeds it. */
export const mostPoints = 210_000_000;
const mostSeconds = 15;

/** Opens a picture for processing. Throws if the bytes aren't in one of the supported picture formats. */
export function openPicture(source: Buffer | string, options?: SharpOptions): Sharp {
  if (Buffer.isBuffer(source) && !kindOf(source)) throw new Error('Unsupported picture format');
  return sharp(source, { limitInputPixels: mostPoints, ...options }).timeout({ seconds: mostSeconds });
}

const queues = [queue(), queue()];
let turn = 0;

/** Processes at most two pictures at the same time and queues the others. */
export const inPictureQueue = <Result>(work: () => Promise<Result>) => queues[turn++ % queues.length](work);

/**
 * Decodes a Base64 picture from a request, processes it with `change` and encodes it again, without metadata. Refuses
 * the request if the data isn't a valid picture.
 */
export async function redraw(base64: string, change: (picture: Sharp) => Sharp): Promise<Buffer> {
  try {
    const bytes = Buffer.from(base64, 'base64');
    const picture = openPicture(bytes);
    // Browsers ignore the EXIF orientation of WebP files, so the service does, too.
    return await change(kindOf(bytes) === 'webp' ? picture : picture.autoOrient()).toBuffer();
  } catch {
    throw new Refusal('这张图片无法使用，请换一张');
  }
}
