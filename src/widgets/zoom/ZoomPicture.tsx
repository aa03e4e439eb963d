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
  /** The address of the picture that is visible until the user zooms in: a smaller copy, if that saves data. */
  copy: string;
  /** The address of an even smaller copy that is visible until `copy` has loaded. */
  placeholder?: string;
  size: PictureSize;
  frame: PictureSize;
  /** Whether the picture's page is visible. The zoom is reset when the user turns to another page. */
  isShown: boolean;
  pages: PageTurner;
  onPress: () => void;
  onLongPress: () => void;
}

/** A picture that the user can zoom by pinch, wheel or double tap. */
export function ZoomPicture({ uri, copy, placeholder, size, frame, isShown, pages, onPress, onLongPress }: Props) {
  const [lacksCopy, setLacksCopy] = useState(false);
  const shown = lacksCopy ? drawableAddress(uri, size) : copy;
  /** Shows the file itself if its host can't create a copy. After a network error, the copy is requested again. */
  const checkCopy = () =>
    void fetch(copy).then(
      ({ ok }) => setLacksCopy(!ok),
      () => undefined,
    );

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
            source={{ uri: shown }}
            placeholder={placeholder}
            style={picture}
            resizeMode="cover"
            onError={checkCopy}
            showReloadOnError
          />
          {isShown && isEnlarged && <CloseUp uri={uri} size={size} shown={shown} width={picture.width} />}
        </Animated.View>
      </FingerArea>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  frame: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
