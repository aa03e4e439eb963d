import type { ImageSourcePropType, ImageStyle, StyleProp } from 'react-native';

export interface PlainImageProps {
  source: ImageSourcePropType;
  /** How the picture fits its view. The default, `contain`, shows the whole picture. */
  fit?: 'contain' | 'cover';
  tintColor?: string;
  style?: StyleProp<ImageStyle>;
}
