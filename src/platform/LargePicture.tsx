import { useContext, useEffect, useLayoutEffect, useState } from 'react';
import { type ImageProps, type ImageURISource, StyleSheet } from 'react-native';

import { ComingPicture, ToCome } from './ComingPicture';
import type { LargePictureProps } from './LargePicture.types';
import { system } from './system';
import { TintedImage } from './TintedImage';

interface Whole {
  file: string;
  isThere?: boolean;
  /** Resolves the promise of `showWhole`, which waits until the full-size picture is visible. */
  end: () => void;
}

/**
 * Enlarges a picture's view on iOS, which decodes only as many pixels as a view has (`RCTDecodeImageWithData`), if the
 * captured canvas needs more. A transform scales the view back down.
 */
function withPixels(style: ImageProps['style'], pixels: number): ImageProps['style'] {
  const { width, height } = StyleSheet.flatten(style) ?? {};
  if (system.os !== 'ios' || typeof width !== 'number' || typeof height !== 'number') return style;
  const times = Math.max(1, pixels / (width * system.pixelRatio));
  const larger = { width: width * times, height: height * times };
  // Negative margins keep the layout around the enlarged view unchanged.
  const room = { marginRight: width - larger.width, marginBottom: height - larger.height };
  return [style, larger, room, { transformOrigin: 'top left', transform: [{ scale: 1 / times }] }];
}

/**
 * A picture on a canvas that may be as large as a photo. While the canvas is captured, the picture is shown at full
 * resolution.
 */
export function LargePicture({ pixels: { width, height }, ...props }: LargePictureProps) {
  const { uri: address = '' } = props.source as ImageURISource;
  const { shrunkPictures } = useContext(ToCome);
  const [whole, setWhole] = useState<Whole>();

  useLayoutEffect(() => {
    // Only Android downsamples large files. Pictures bundled with the app, which have no address, are small.
    if (system.os !== 'android' || !address) return;
    const picture = {
      address,
      pixels: { width, height },
      showWhole: (file: string) => new Promise<void>((end) => setWhole({ file, end })),
      shrink: () => setWhole(undefined),
    };
    shrunkPictures.add(picture);
    return () => void shrunkPictures.delete(picture);
  }, [shrunkPictures, address, width, height]);

  // Resolves the promise of `showWhole` when the full-size picture has been rendered, has failed to load or was
  // removed.
  useEffect(() => whole?.end, [whole]);

  // The downsampled picture stays visible until the full-size one has loaded, and if the phone lacks the memory for it.
  return (
    <>
      <ComingPicture {...props} style={[withPixels(props.style, width), whole?.isThere && styles.hidden]} />
      {whole && (
        <TintedImage
          {...props}
          source={{ uri: whole.file }}
          resizeMethod="none"
          fadeDuration={0}
          style={[props.style, styles.above]}
          onLoad={() => setWhole({ ...whole, isThere: true })}
          onError={() => setWhole(undefined)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  above: { position: 'absolute', left: 0, top: 0 },
  hidden: { opacity: 0 },
});
