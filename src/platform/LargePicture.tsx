import { useContext, useEffect, useLayoutEffect, useState } from 'react';
import { type ImageProps, type ImageURISource, StyleSheet } from 'react-native';

import { ComingPicture, ToCome } from './ComingPicture';
import type { LargePictureProps } from './LargePicture.types';
import { system } from './system';
import { TintedImage } from './TintedImage';

interface Whole {
  file: string;
  isThere?: boolean;
  /** Tells whoever waits for it. */
  end: () => void;
}

/** iPhones give a picture as many pixels as its view has: where the finished picture has more, the view gets them, too. */
function withPixels(style: ImageProps['style'], pixels: number): ImageProps['style'] {
  const { width, height } = StyleSheet.flatten(style) ?? {};
  if (system.os !== 'ios' || typeof width !== 'number' || typeof height !== 'number') return style;
  const times = Math.max(1, pixels / (width * system.pixelRatio));
  const larger = { width: width * times, height: height * times };
  // What stands around it feels the old size.
  const room = { marginRight: width - larger.width, marginBottom: height - larger.height };
  return [style, larger, room, { transformOrigin: 'top left', transform: [{ scale: 1 / times }] }];
}

/** A picture on a canvas that may be as large as a photo. While the finished picture is taken it has all its pixels. */
export function LargePicture({ pixels: { width, height }, ...props }: LargePictureProps) {
  const { uri: address = '' } = props.source as ImageURISource;
  const { shrunkPictures } = useContext(ToCome);
  const [whole, setWhole] = useState<Whole>();

  useLayoutEffect(() => {
    // Others give a picture as many pixels as its view has, and what ships with the app is small.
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

  // Once it is drawn, has failed or was taken away.
  useEffect(() => whole?.end, [whole]);

  // The usual one stays in sight until then, and when the phone lacks the memory for more.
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
