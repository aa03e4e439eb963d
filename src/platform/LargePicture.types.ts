import type { ImageProps } from 'react-native';

import type { PictureSize } from './contracts';

export interface LargePictureProps extends Omit<ImageProps, 'onLoad' | 'onError'> {
  /** The size of the picture in the captured canvas, in pixels. */
  pixels: PictureSize;
}
