import { createContext, useContext, useEffect, useRef, useState } from 'react';
import type { ImageProps, ImageURISource } from 'react-native';

import { HttpError } from '@/platform/failures';
import { wait } from '@/platform/promises';
import { TintedImage } from '@/platform/TintedImage';

/** One that can't be seen yet. */
export interface PictureToCome {
  address: string;
  hasFailed?: boolean;
  askAgain: () => void;
}

/** Those of a canvas: its finished picture must not lack them. */
export const PicturesToCome = createContext(new Set<PictureToCome>());

/** A picture on a canvas, which says as long as it hasn't come. */
export function ComingPicture(props: ImageProps) {
  const toCome = useContext(PicturesToCome);
  const [tries, setTries] = useState(0);
  const own = useRef<PictureToCome>(undefined);
  const { source } = props;
  const address = typeof source === 'string' ? source : ((source as ImageURISource).uri ?? '');
  useEffect(() => {
    // What this phone has is there.
    if (!/^(https?:|\/)/.test(address)) return;
    const picture = { address, askAgain: () => setTries((count) => count + 1) };
    own.current = picture;
    toCome.add(picture);
    return () => void toCome.delete(picture);
  }, [toCome, address, tries]);
  return (
    <TintedImage
      // A view that has failed never asks for its address again.
      key={tries}
      fadeDuration={0}
      {...props}
      onLoad={() => own.current && toCome.delete(own.current)}
      onError={() => own.current && (own.current.hasFailed = true)}
    />
  );
}

/** For each of them, in milliseconds. */
const longestWait = 15_000;

/** What its host doesn't have, or nobody can draw, isn't to be seen on the canvas either. */
const isKeptBack = ({ address, hasFailed }: PictureToCome) =>
  !hasFailed ||
  fetch(address, { mode: 'no-cors' }).then(
    ({ status }) => status >= 500,
    () => true,
  );

/** Waits for these pictures, and asks again for those that have failed. Rejects when the line goes on keeping one back. */
export async function allCome(toCome: Set<PictureToCome>): Promise<void> {
  for (const picture of toCome) {
    if (!picture.hasFailed) continue;
    picture.hasFailed = false;
    picture.askAgain();
  }
  const end = Date.now() + longestWait;
  while ([...toCome].some(({ hasFailed }) => !hasFailed) && Date.now() < end) await wait(50);
  const keptBack = await Promise.all([...toCome].map(isKeptBack));
  if (keptBack.includes(true)) throw new HttpError('A picture has not come', 'NETWORK');
}
