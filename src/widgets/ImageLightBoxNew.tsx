import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import type { PictureSize } from '@/platform/contracts';
import { files } from '@/platform/files';
import { Siblings } from '@/services/Siblings';

import { useTurningScreen } from './useTurningScreen';
import { ZoomImageViewer } from './ZoomImageViewer';

interface Props extends Partial<PictureSize> {
  /** One picture. `width` and `height` of the light box stand in for a size that it lacks. */
  image?: { url: string } & Partial<PictureSize>;
  /** Several pictures, when there is no `image`. */
  images?: ({ uri: string } & Partial<PictureSize>)[];
  /** The page shown first. */
  index?: number;
  /** Seen until the one picture has loaded. */
  thumbImage?: { url: string };
  /** Lies along the bottom edge. */
  toolBar?: ReactNode;
  /** False takes saving and sharing away. */
  enableDownload?: boolean;
  allowShare?: boolean;
  /** Signs saved pictures as those of a work whose origin is on record. */
  isNFT?: boolean;
  /** The phone may turn the screen while the light box is open. */
  enableOrientation?: boolean;
  /** Closes the light box; when absent, all overlays close. */
  onCancel?: () => void;
  onChange?: (index: number) => void;
}

/**
 * Shows pictures full size, in an overlay:
 *
 *     Siblings.show(<ImageLightBoxNew images={work.images} index={2} allowShare />);
 */
export function ImageLightBoxNew(props: Props) {
  const { image, images = [], thumbImage, toolBar, enableOrientation = false, onCancel, ...viewer } = props;
  const frame = useTurningScreen(enableOrientation);
  const close = onCancel ?? (() => Siblings.destroy());
  const pictures = image
    ? [{ url: image.url, width: image.width || props.width, height: image.height || props.height }]
    : images.map(({ uri, width, height }) => ({ url: uri, width, height }));
  if (pictures.length === 0) return null;

  const hasThumb = image && thumbImage && !files.isLocal(image.url);
  return (
    <View style={[frame, styles.ground]}>
      <Touchable accessible={false} style={StyleSheet.absoluteFill} onPress={close} />
      {hasThumb && <Image source={{ uri: thumbImage.url }} style={StyleSheet.absoluteFill} resizeMode="contain" />}
      <ZoomImageViewer {...viewer} {...frame} imageUrls={pictures} onCancel={close} />
      <View style={styles.toolBar}>{toolBar}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  ground: { backgroundColor: '#000000fe' },
  toolBar: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
