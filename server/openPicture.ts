/** Pictures from outside are opened here: a small file may hold a picture that fills the memory. */
import sharp, { type SharpOptions } from 'sharp';

import { queue } from '@/platform/inOrder';

/** More than any phone's camera takes. */
export const mostPoints = 210_000_000;
const mostSeconds = 15;

export const openPicture = (source: Buffer | string, options?: SharpOptions) =>
  sharp(source, { limitInputPixels: mostPoints, ...options }).timeout({ seconds: mostSeconds });

const queues = [queue(), queue()];
let turn = 0;

/** Works on two pictures at a time; the others wait. */
export const inPictureQueue = <Result>(work: () => Promise<Result>) => queues[turn++ % queues.length](work);
