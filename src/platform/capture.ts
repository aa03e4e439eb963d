import { PixelRatio } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import type { Capture } from './contracts';
import { pictures } from './pictures';
import { system } from './system';

/** Android takes the size of the file in pixels, iOS in points. */
const unit = system.os === 'ios' ? PixelRatio.get() : 1;

/** Phones don't tell whether a view's pictures have loaded: callers give a new view its time. */
export const capture: Capture = {
  async view(view, { width, height, format = 'PNG', quality = 1 } = {}) {
    const uri = await captureRef(view as Parameters<typeof captureRef>[0], {
      ...(width && height && { width: width / unit, height: height / unit }),
      format: format === 'PNG' ? 'png' : 'jpg',
      quality,
    });
    return { uri, ...(await pictures.measure(uri)) };
  },
};
