import { View, type ViewStyle } from 'react-native';

import type { PictureShadowProps } from './PictureShadow.types';
import { ScaledPicture } from './ScaledPicture';

/** A soft shadow of a picture's outline, with its holes and corners: the picture once more, blurred. */
export function PictureShadow({ picture, shadow: { radius, offsetX, offsetY, color } }: PictureShadowProps) {
  const blur = { filter: `blur(${radius / 2}px)` } as ViewStyle;
  return (
    <View pointerEvents="none" style={[{ position: 'absolute', left: offsetX, top: offsetY }, blur]}>
      <ScaledPicture {...picture} tintColor={color ?? picture.tintColor} />
    </View>
  );
}
