import { View, type ViewStyle } from 'react-native';

import type { PictureShadowProps } from './PictureShadow.types';
import { ScaledPicture } from './ScaledPicture';

/** A soft shadow in the shape of a picture, drawn as a blurred copy of the picture. */
export function PictureShadow({ picture, shadow: { radius, offsetX, offsetY, color } }: PictureShadowProps) {
  const blur = { filter: `blur(${radius / 2}px)` } as ViewStyle;
  return (
    <View pointerEvents="none" style={[{ position: 'absolute', left: offsetX, top: offsetY }, blur]}>
      <ScaledPicture {...picture} tintColor={color ?? picture.tintColor} />
    </View>
  );
}
