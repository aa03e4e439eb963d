import type { ImageSourcePropType } from 'react-native';

import type { PictureSize } from './contracts';

export interface ScaledPictureProps {
  source: ImageSourcePropType;
  resizeMode: 'cover' | 'contain' | 'stretch' | 'center' | 'repeat';
  /** How many pixels it takes when the view around it is captured: it isn't loaded much larger. */
  pixels: PictureSize;
  /** Draws every opaque pixel in this colour. */
  tintColor?: string;
  style: { width: number | '100%'; height: number | '100%'; borderRadius?: number; opacity?: number };
}
