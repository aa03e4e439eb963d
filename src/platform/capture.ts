import { PixelRatio } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import type { Capture } from './contracts';
import { endingOf, typeOf, uniqueName } from './fileNames';
import { files } from './files';
import { pictures } from './pictures';
import { system } from './system';

/** Android takes the size of the file in pixels, iOS in points. */
const unit = system.os === 'ios' ? PixelRatio.get() : 1;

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
    const captured = await captureRef(view as Parameters<typeof captureRef>[0], {
      ...(width && height && { width: width / unit, height: height / unit }),
      format: format === 'PNG' ? 'png' : 'jpg',
      quality,
    });
    const uri = await withOwnName(captured);
    const measured = pictures.measure(uri);
    return { uri, ...(await (width && height ? measured.catch(() => ({ width, height })) : measured)) };
  },
};
