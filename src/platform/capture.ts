import { PixelRatio } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import type { Capture } from './contracts';
import { endingOf, typeOf, uniqueName } from './fileNames';
import { files } from './files';
import { pictures } from './pictures';
import { system } from './system';

/** Android takes the size of the file in pixels, iOS in points. */
const unit = system.os === 'ios' ? PixelRatio.get() : 1;

/** Of a file, in pixels: iPhones leave one empty that is longer than 8192, and call that a success. */
const longestSide = system.os === 'ios' ? 8000 : Infinity;

/** The kit's own name stands in the addresses of its files. Publishing and albums show them, so they get ours. */
async function withOwnName(captured: string): Promise<string> {
  // iOS answers a bare path.
  const address = captured.startsWith('/') ? `file://${captured}` : captured;
  const renamed = `${files.cachePath}/pictures/Quillet-${uniqueName()}${endingOf(typeOf(address))}`;
  return files.move(address, renamed).then(
    () => renamed,
    () => address,
  );
}

/** Phones don't tell whether a view's pictures have loaded: callers give a new view its time. */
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
