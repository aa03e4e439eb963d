import type { ImageProps } from 'react-native';

import type { PictureSize } from './contracts';

export interface LargePictureProps extends Omit<ImageProps, 'onLoad' | 'onError'> {
  /** As many as it covers in the finished picture. */
  pixels: PictureSize;
}
