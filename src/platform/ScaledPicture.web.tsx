import type { CSSProperties } from 'react';
import type { ImageURISource } from 'react-native';

import { ComingPicture, useComing } from './ComingPicture';
import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

const fits: Record<string, 'cover' | 'contain' | 'fill'> = { cover: 'cover', contain: 'contain', stretch: 'fill' };

/**
 * A picture that is loaded no larger than it is shown. An `img` element keeps showing the old copy until the next one
 * has loaded, and doesn't trigger a layout measurement. The `Image` of react-native-web is only used for what an `img`
 * can't do, such as tints.
 */
export function ScaledPicture({ source, pixels, ...props }: ScaledPictureProps) {
  const { uri } = source as ImageURISource;
  const address = uri && copyAddress(uri, pixels);
  const objectFit = fits[props.resizeMode];
  if (!address || !objectFit || props.tintColor) {
    return <ComingPicture {...props} source={address ? { uri: address } : source} />;
  }
  return <OwnElement address={address} style={{ ...props.style, objectFit }} />;
}

function OwnElement({ address, style }: { address: string; style: CSSProperties }) {
  const coming = useComing(address);
  // Photos have a dark background until they are painted, because the white canvas behind them would flash.
  const ground = /\.jpe?g\?/i.test(address) ? '#1b1c1f' : undefined;
  return (
    <img
      key={coming.tries}
      src={address}
      alt=""
      decoding="async"
      draggable={false}
      style={{ display: 'block', backgroundColor: ground, ...style }}
      onLoad={({ currentTarget }) => {
        coming.onLoad();
        const clear = () => void (currentTarget.style.backgroundColor = '');
        // The `load` event fires before the picture is decoded and painted, so the dark background stays until then.
        currentTarget.decode().then(clear, clear);
      }}
      onError={coming.onError}
    />
  );
}
