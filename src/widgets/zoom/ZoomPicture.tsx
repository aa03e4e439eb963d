import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { CloseUp } from '@/platform/CloseUp';
import type { PictureSize } from '@/platform/contracts';
import { drawableAddress } from '@/platform/pictureCopies';
import { MyImage } from '@/widgets/MyImage';

import { FingerArea } from './FingerArea';
import { type PageTurner, PictureMotion } from './PictureMotion';
import { fitInside } from './placement';

interface Props {
  uri: string;
  size: PictureSize;
  frame: PictureSize;
  /** Whether the picture's page is visible. The zoom is reset when the user turns to another page. */
  isShown: boolean;
  pages: PageTurner;
  onPress: () => void;
  onLongPress: () => void;
  onLoadEnd: () => void;
}

/** A picture that the user can zoom by pinch, wheel or double tap. */
export function ZoomPicture({ uri, size, frame, isShown, pages, onPress, onLongPress, onLoadEnd }: Props) {
  const picture = fitInside(size, frame);
  const [motion] = useState(() => new PictureMotion({ picture, frame }, pages));
  useEffect(() => {
    if (!isShown) motion.reset();
  }, [isShown, motion]);

  const { x, y, scale } = motion;
  const [isEnlarged, setEnlarged] = useState(false);
  useEffect(() => {
    const listener = scale.addListener(({ value }) => setEnlarged(value > 1));
    return () => scale.removeListener(listener);
  }, [scale]);
  return (
    <Touchable aria-label="图片" onPress={onPress} onDoublePress={() => motion.toggleZoom()} onLongPress={onLongPress}>
      <FingerArea listener={motion} style={[styles.frame, frame]}>
        <Animated.View style={{ transform: [{ translateX: x }, { translateY: y }, { scale }] }}>
          <MyImage
            source={{ uri: drawableAddress(uri, size) }}
            style={picture}
            resizeMode="cover"
            onLoadEnd={onLoadEnd}
            showReloadOnError
          />
          {isShown && isEnlarged && <CloseUp uri={uri} width={picture.width} />}
        </Animated.View>
      </FingerArea>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  frame: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
