import { useEffect, useRef, useState } from 'react';
import { Image, type ImageProps } from 'react-native';

import { later } from './later';

/** An `Image` that requests its picture again after a network error. */
export function RetriedImage({ onLoad, onError, ...props }: ImageProps) {
  const [tries, setTries] = useState(0);
  const cancel = useRef<() => void>(undefined);
  useEffect(() => () => cancel.current?.(), []);
  return (
    <Image
      // An image view never requests a failed address again, so each attempt mounts a new one.
      key={tries}
      {...props}
      onLoad={(event) => {
        cancel.current?.();
        onLoad?.(event);
      }}
      onError={(event) => {
        cancel.current?.();
        cancel.current = later(tries, () => setTries(tries + 1));
        onError?.(event);
      }}
    />
  );
}
