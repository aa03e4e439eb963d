import { PixelRatio } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import type { Capture } from './contracts';
import { endingOf, typeOf, uniqueName } from './fileNames';
import { files } from './files';
import { pictures } from './pictures';
import { system } from './system';

/**
 * The number of pixels per unit of length: react-native-view-shot takes the size of a file in pixels on Android, and in
 * points on iOS (`RNViewShot.mm`).
 */
const unit = system.os === 'ios' ? PixelRatio.get() : 1;

/**
 * The longest side of a captured file, in pixels. iPhones leave files empty that are longer than 8192 pixels, and
 * report success.
 */
const longestSide = system.os === 'ios' ? 8000 : Infinity;

/**
 * Renames a captured file. react-native-view-shot puts its own name into file names, which users would see in published
 * works and in the photo album.
 */
async function withOwnName(captured: string): Promise<string> {
  // On iOS, react-native-view-shot returns a path without "file://" (`RNViewShot.mm`).
  const address = captured.startsWith('/') ? `file://${captured}` : captured;
  const renamed = `${files.cachePath}/pictures/Quillet-${uniqueName()}${endingOf(typeOf(address))}`;
  return files.move(address, renamed).then(
    () => renamed,
    () => address,
  );
}

/**
 * Captures views on phones. Phones don't report whether the pictures in a view have loaded, so callers wait for
 * `drawingTime` before they capture a new view.
 */
export const capture: Capture = {
  drawingTime: 800,
  rest: 600,
  prepare: async () => undefined,
  async view(view, { width, height, format = 'PNG', quality = 1 } = {}) {
    const points = width && height && Math.min(1, longestSide / Math.max(width, height)) / unit;
    const captured = await captureRef(view as Parameters<typeof captureRef>[0], {
      ...(points && { width: width * points, height: height * points }),
      format: format === 'PNG' ? 'png' : 'jpg',
      quality,
    });
    const uri = await withOwnName(captured);
    const measured = pictures.measure(uri);
    return { uri, ...(await (width && height ? measured.catch(() => ({ width, height })) : measured)) };
  },
};
