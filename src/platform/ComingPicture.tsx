import { createContext, useContext, useLayoutEffect, useRef, useState } from 'react';
import type { ImageProps, ImageURISource } from 'react-native';

import { elapsed } from './clock';
import { HttpError } from './failures';
import { isInLibrary, libraryName } from './photoLibrary';
import { wait } from './promises';
import type { ShrunkPicture } from './shrunkPictures';
import { system } from './system';
import { TintedImage } from './TintedImage';

/** One that can't be seen yet. */
export interface PictureToCome {
  address: string;
  hasFailed?: boolean;
  /** It won't come by itself: its host or this phone doesn't have it. */
  isLost?: boolean;
  askAgain: () => void;
}

export const nothingToCome = () => ({
  picturesToCome: new Set<PictureToCome>(),
  drawingsToCome: new Set<string>(),
  shrunkPictures: new Set<ShrunkPicture>(),
});

/**
 * What of a canvas can't be seen yet, or not with all its pixels: its finished picture must not lack it. Drawings are
 * texts that are still to be measured, and shadows to be made of their pictures.
 */
export const ToCome = createContext(nothingToCome());

/** Phones fetch their photos, too: some lie in the cloud, and large ones take a while. What ships with the app is there. */
const comesLater = /^((https?|content|file|ph|assets-library):|\/)/;

/** In milliseconds: between two tries of a phone to load a picture. In browsers `missingFiles` asks again. */
const [shortestPause, longestPause] = [1000, 30_000];

/** For a view that shows a picture on a canvas: it says as long as that hasn't come. */
export function useComing(address = '') {
  const { picturesToCome: toCome } = useContext(ToCome);
  const [tries, setTries] = useState(0);
  const own = useRef<PictureToCome>(undefined);
  const next = useRef<ReturnType<typeof setTimeout>>(undefined);
  useLayoutEffect(() => {
    if (!comesLater.test(address)) return;
    const picture: PictureToCome = { address, askAgain: () => setTries((count) => count + 1) };
    own.current = picture;
    toCome.add(picture);
    return () => {
      clearTimeout(next.current);
      toCome.delete(picture);
    };
  }, [toCome, address, tries]);

  function onError() {
    const picture = own.current;
    if (!picture) return;
    picture.hasFailed = true;
    picture.isLost = !address.startsWith('http');
    if (picture.isLost) return;
    void Promise.resolve(isKeptBack(picture)).then((isTrue) => (picture.isLost = !isTrue));
    if (!system.isBrowser)
      next.current = setTimeout(picture.askAgain, Math.min(shortestPause * 2 ** tries, longestPause));
  }
  return {
    /** The view's key: one that has failed never asks for its address again. */
    tries,
    onLoad: () => void (own.current && toCome.delete(own.current)),
    onError,
  };
}

/** A picture on a canvas. */
export function ComingPicture(props: Omit<ImageProps, 'onLoad' | 'onError'>) {
  const { source } = props;
  const { tries, onLoad, onError } = useComing(typeof source === 'string' ? source : (source as ImageURISource).uri);
  return <TintedImage key={tries} fadeDuration={0} {...props} onLoad={onLoad} onError={onError} />;
}

/** For each of them, in milliseconds. */
const longestWait = 15_000;

/** What its host or this phone doesn't have, or nobody can draw, isn't to be seen on the canvas either. */
function isKeptBack({ address, hasFailed }: PictureToCome): boolean | Promise<boolean> {
  if (!hasFailed) return true;
  if (/^(content|file):/.test(address)) return false;
  const ofLibrary = libraryName(address);
  if (ofLibrary) return isInLibrary(ofLibrary);
  return Promise.race([
    fetch(address, { mode: 'no-cors' }).then(
      ({ status }) => status >= 500,
      () => true,
    ),
    wait(longestWait).then(() => true),
  ]);
}

async function askAgain(toCome: Set<PictureToCome>): Promise<void> {
  for (const picture of toCome) {
    if (!picture.hasFailed) continue;
    picture.hasFailed = false;
    picture.askAgain();
  }
  const end = elapsed() + longestWait;
  while ([...toCome].some(({ hasFailed }) => !hasFailed) && elapsed() < end) await wait(50);
  const keptBack = await Promise.all([...toCome].map(isKeptBack));
  if (keptBack.includes(true)) throw new HttpError('A picture has not come', 'NETWORK');
}

/** Waits for these pictures, and asks again for those that have failed. Rejects when the line goes on keeping one back. */
export async function allCome(toCome: Set<PictureToCome>): Promise<void> {
  if (toCome.size > 0) await askAgain(toCome);
  // The line was there again when its host was asked.
  if (toCome.size > 0) await askAgain(toCome);
}
