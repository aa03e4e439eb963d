import type { ImageSourcePropType } from 'react-native';

import type { PictureSize } from './contracts';

export interface ScaledPictureProps {
  source: ImageSourcePropType;
  resizeMode: 'cover' | 'contain' | 'stretch' | 'center' | 'repeat';
  /**
   * The size of the picture when the view around it is captured, in pixels. The picture isn't loaded much larger than
   * this.
   */
  pixels: PictureSize;
  /** Draws every opaque pixel in this colour. */
  tintColor?: string;
  style: { width: number | '100%'; height: number | '100%'; borderRadius?: number; opacity?: number };
}
