import type { ImageSourcePropType, ImageStyle } from 'react-native';

export interface TurningImageProps {
  source: ImageSourcePropType;
  /** Whether the image rotates. It stops at its current angle and continues from there. */
  isTurning: boolean;
  /** The duration of one rotation, in milliseconds. */
  duration: number;
  style?: ImageStyle;
}
