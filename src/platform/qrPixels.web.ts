/** Reads codes in browsers, in script. */
import jsqr from 'jsqr';

import type { PictureSize } from './contracts';
import { flattenPixels } from './flattenPixels';

const canvas = () => document.createElement('canvas');

/** The text of the code in a picture or video frame, looked at with its longer side this many pixels long at most. */
export function readCode(source: CanvasImageSource, size: PictureSize, longest: number): string | null {
  const scale = Math.min(longest / Math.max(size.width, size.height), 1);
  const [width, height] = [Math.round(size.width * scale), Math.round(size.height * scale)];
  const context = Object.assign(canvas(), { width, height }).getContext('2d', { willReadFrequently: true })!;
  context.drawImage(source, 0, 0, width, height);
  const { data } = context.getImageData(0, 0, width, height);
  flattenPixels(data);
  return jsqr(data, width, height)?.data || null;
}
