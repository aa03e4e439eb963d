import type { CSSProperties } from 'react';
import type { ImageURISource } from 'react-native';

import { ComingPicture, useComing } from './ComingPicture';
import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

const fits: Record<string, 'cover' | 'contain' | 'fill'> = { cover: 'cover', contain: 'contain', stretch: 'fill' };

/**
 * A picture that is loaded as large as it is drawn. The browser's own element shows the old copy until the
 * next is there, and needs no measuring; the library's draws what that one can't.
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
  // A photo comes up from the dark: the white canvas below it would flash.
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
        // It is painted only once it is decoded.
        currentTarget.decode().then(clear, clear);
      }}
      onError={coming.onError}
    />
  );
}
