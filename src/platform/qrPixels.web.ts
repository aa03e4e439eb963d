/** Reads QR codes in browsers, in JavaScript. */
import jsqr from 'jsqr';

import type { PictureSize } from './contracts';
import { flattenPixels } from './flattenPixels';

const canvas = () => document.createElement('canvas');

/**
 * Returns the text of the QR code in a picture or video frame, or null. The source is scaled down first if its longer
 * side has more than `longest` pixels.
 */
export function readCode(source: CanvasImageSource, size: PictureSize, longest: number): string | null {
  const scale = Math.min(longest / Math.max(size.width, size.height), 1);
  const [width, height] = [Math.round(size.width * scale), Math.round(size.height * scale)];
  const context = Object.assign(canvas(), { width, height }).getContext('2d', { willReadFrequently: true })!;
  context.drawImage(source, 0, 0, width, height);
  const { data } = context.getImageData(0, 0, width, height);
  flattenPixels(data);
  return jsqr(data, width, height)?.data || null;
}
