import { useEffect, useRef, useState } from 'react';
import type { ImageURISource } from 'react-native';

import { ComingPicture } from './ComingPicture';
import { copyAddress } from './pictureCopies';
import type { ScaledPictureProps } from './ScaledPicture.types';

/** In milliseconds: between two tries to load a picture. */
const [shortestPause, longestPause] = [1000, 30_000];

/** A picture that is loaded as large as it is drawn. One that the line kept back is asked for again. */
export function ScaledPicture({ source, pixels, ...props }: ScaledPictureProps) {
  const [tries, setTries] = useState(0);
  const next = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(next.current), []);

  const { uri } = source as ImageURISource;
  const isRemote = uri?.startsWith('http') === true;
  function askAgain() {
    clearTimeout(next.current);
    next.current = setTimeout(() => setTries(tries + 1), Math.min(shortestPause * 2 ** tries, longestPause));
  }
  return (
    <ComingPicture
      key={tries}
      {...props}
      source={isRemote ? { uri: copyAddress(uri, pixels) } : source}
      resizeMethod="resize"
      onError={isRemote ? askAgain : undefined}
    />
  );
}
