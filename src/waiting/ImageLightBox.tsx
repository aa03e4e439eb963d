import { type Ref, useImperativeHandle, useState } from 'react';
import { Modal, StyleSheet } from 'react-native';

import type { PictureSize } from '@/platform/contracts';
import { GestureRoot } from '@/platform/GestureRoot';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';

export interface ImageLightBoxHandle {
  /** Opens the light box with this picture. */
  setImageUrl(url: string, size?: Partial<PictureSize>): void;
}

interface Props extends Pick<Parameters<typeof ImageLightBoxNew>[0], 'toolBar' | 'enableDownload'> {
  ref?: Ref<ImageLightBoxHandle>;
}

/**
 * Shows a picture in full size in a modal window, for screens that keep the light box mounted. Other screens use
 * `ImageLightBoxNew`.
 */
export function ImageLightBox({ ref, ...viewer }: Props) {
  const [image, setImage] = useState<{ url: string } & Partial<PictureSize>>();
  useImperativeHandle(ref, () => ({ setImageUrl: (url, size) => setImage({ url, ...size }) }));
  const close = () => setImage(undefined);
  return (
    <Modal transparent visible={image !== undefined} style={StyleSheet.absoluteFill} onRequestClose={close}>
      {/* On phones, a modal window needs its own root view for gestures. Without it, no gestures are recognised. */}
      <GestureRoot style={StyleSheet.absoluteFill}>
        {image && <ImageLightBoxNew key={image.url} image={image} {...viewer} onCancel={close} />}
      </GestureRoot>
    </Modal>
  );
}
