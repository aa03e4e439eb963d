import type { ImageSourcePropType, ImageStyle, StyleProp } from 'react-native';

export interface PlainImageProps {
  source: ImageSourcePropType;
  /** Shown whole when absent. */
  fit?: 'contain' | 'cover';
  tintColor?: string;
  style?: StyleProp<ImageStyle>;
}
