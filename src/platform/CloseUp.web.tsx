import { type CSSProperties, useState } from 'react';

import type { CloseUpProps } from './CloseUp.types';
import { drawableAddress } from './pictureCopies';

/**
 * Shows the whole file on top of a smaller copy that the user zooms into. Renders nothing if the whole file is visible
 * already, because browsers show enlarged pictures at full resolution.
 */
export function CloseUp({ uri, size, shown }: CloseUpProps) {
  const whole = drawableAddress(uri, size);
  const [isThere, setThere] = useState(false);
  if (whole === shown) return null;

  const show = () => setThere(true);
  return (
    <img
      src={whole}
      alt=""
      draggable={false}
      // The copy below stays visible until the browser can draw the file: while a file is loading, it can be blurred.
      style={{ ...filling, opacity: isThere ? 1 : 0 }}
      onLoad={({ currentTarget }) => void currentTarget.decode().then(show, show)}
    />
  );
}

const filling: CSSProperties = {
  position: 'absolute',
  left: 0,
  top: 0,
  width: '100%',
  height: '100%',
  objectFit: 'cover',
};
