import { useState } from 'react';
import type { ImageURISource } from 'react-native';

import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';
import { TintedImage } from './TintedImage';

const fits: Record<string, 'cover' | 'contain' | 'fill'> = { cover: 'cover', contain: 'contain', stretch: 'fill' };

/** A slow photo is on its way to a canvas, which is shown smaller. The page has these movements for its own beginning. */
const waiting = {
  position: 'absolute',
  inset: 0,
  width: '8%',
  aspectRatio: 1,
  margin: 'auto',
  boxSizing: 'border-box',
  border: '9px solid #bbb3',
  borderTopColor: '#bbb',
  borderRadius: '50%',
  animation: 'turn 0.75s linear infinite, show 0.2s 0.6s backwards',
} as const;

/**
 * A picture that is loaded as large as it is drawn. The browser's own element shows the old copy until the
 * next is there, and needs no measuring; the library's draws what that one can't.
 */
export function ScaledPicture({ source, resizeMode, pixels, tintColor, style }: ScaledPictureProps) {
  const [hasCome, setCome] = useState(false);
  const { uri } = source as ImageURISource;
  const address = uri && copyAddress(uri, pixels);
  const objectFit = fits[resizeMode];
  if (!address || !objectFit || tintColor) {
    return (
      <TintedImage
        source={address ? { uri: address } : source}
        resizeMode={resizeMode}
        tintColor={tintColor}
        style={style}
      />
    );
  }
  // A photo comes up from the dark: the white canvas below it would flash.
  const ground = /\.jpe?g\?/i.test(address) ? '#1b1c1f' : undefined;
  return (
    <>
      <img
        src={address}
        alt=""
        decoding="async"
        draggable={false}
        style={{ display: 'block', backgroundColor: ground, ...style, objectFit }}
        onLoad={({ currentTarget }) => {
          setCome(true);
          const clear = () => void (currentTarget.style.backgroundColor = '');
          // It is painted only once it is decoded.
          currentTarget.decode().then(clear, clear);
        }}
      />
      {ground && !hasCome && <div data-captured="no" style={waiting} />}
    </>
  );
}
