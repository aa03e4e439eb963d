import { type ReactNode, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import type { PictureSize } from '@/platform/contracts';
import { files } from '@/platform/files';
import { Siblings } from '@/services/Siblings';

import { useTurningScreen } from './useTurningScreen';
import { ZoomImageViewer } from './ZoomImageViewer';

interface Props extends Partial<PictureSize> {
  /** A single picture. If it has no size, the `width` and `height` of the light box are used. */
  image?: { url: string } & Partial<PictureSize>;
  /**
   * Several pictures. `placeholder` is the address of a smaller copy that is visible until the picture has loaded. Ignored
   * if the light box has a single `image`.
   */
  images?: ({ uri: string; placeholder?: string } & Partial<PictureSize>)[];
  /** The index of the picture that is shown first. */
  index?: number;
  /** A thumbnail that is visible until `image` has loaded. */
  thumbImage?: { url: string };
  /** Additional controls at the bottom of the light box. */
  toolBar?: ReactNode;
  /** Further controls, which fade in with the light box. */
  children?: ReactNode;
  /** False removes the options to save and share a picture. */
  enableDownload?: boolean;
  allowShare?: boolean;
  /** Marks saved pictures as works with recorded provenance, instead of with the app's name. */
  isNFT?: boolean;
  /** Lets the user rotate the screen while the light box is open. */
  enableOrientation?: boolean;
  /** Called to close the light box. By default, all overlays are closed. */
  onCancel?: () => void;
  onChange?: (index: number) => void;
}

/**
 * A full-screen viewer for pictures, shown as an overlay:
 *
 *     Siblings.show(<ImageLightBoxNew images={work.images} index={2} allowShare />);
 */
export function ImageLightBoxNew(props: Props) {
  const { image, images = [], thumbImage, toolBar, children, enableOrientation = false, onCancel, ...viewer } = props;
  const frame = useTurningScreen(enableOrientation);
  const close = onCancel ?? (() => Siblings.destroy());
  const opacity = useFadeIn();
  const placeholder = image && !files.isLocal(image.url) ? thumbImage?.url : undefined;
  const pictures = image
    ? [{ url: image.url, placeholder, width: image.width || props.width, height: image.height || props.height }]
    : images.map(({ uri, placeholder, width, height }) => ({ url: uri, placeholder, width, height }));
  if (pictures.length === 0) return null;

  return (
    <Animated.View style={[frame, styles.ground, { opacity }]}>
      <Touchable accessible={false} style={StyleSheet.absoluteFill} onPress={close} />
      <ZoomImageViewer {...viewer} {...frame} imageUrls={pictures} onCancel={close} />
      <View style={styles.toolBar}>{toolBar}</View>
      {children}
    </Animated.View>
  );
}

function useFadeIn() {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => Animated.timing(opacity, { toValue: 1, duration: 200, useNativeDriver: true }).start(), [opacity]);
  return opacity;
}

const styles = StyleSheet.create({
  ground: { backgroundColor: '#000' },
  toolBar: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
