import { createContext, useContext, useLayoutEffect, useRef, useState } from 'react';
import type { ImageProps, ImageURISource } from 'react-native';

import { elapsed } from './clock';
import { HttpError } from './failures';
import { isInLibrary, libraryName } from './photoLibrary';
import { wait } from './promises';
import type { ShrunkPicture } from './shrunkPictures';
import { system } from './system';
import { TintedImage } from './TintedImage';

/** A picture on a canvas that hasn't loaded yet. */
export interface PictureToCome {
  address: string;
  hasFailed?: boolean;
  /** The picture can't be loaded: neither its host nor this device has it. */
  isLost?: boolean;
  askAgain: () => void;
}

export const nothingToCome = () => ({
  picturesToCome: new Set<PictureToCome>(),
  drawingsToCome: new Set<string>(),
  shrunkPictures: new Set<ShrunkPicture>(),
});

/**
 * The parts of a canvas that aren't ready to be captured: pictures that haven't loaded or are downsampled on the
 * screen, and drawings, such as text that is still being measured and shadows that are still being rendered.
 */
export const ToCome = createContext(nothingToCome());

/**
 * Matches addresses of pictures that take time to load. These include photos of the device, which can be large or
 * stored in iCloud. Pictures bundled with the app are available immediately.
 */
const comesLater = /^((https?|content|file|ph|assets-library):|\/)/;

/**
 * The shortest and the longest delay before a phone tries again to load a picture, in milliseconds. In browsers
 * `missingFiles.web.ts` retries.
 */
const [shortestPause, longestPause] = [1000, 30_000];

/** Registers a picture in the context `ToCome` until it has loaded. For views that show a picture on a canvas. */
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
    /**
     * The `key` of the image view. It changes with each attempt, because an image view never requests a failed address
     * again.
     */
    tries,
    onLoad: () => void (own.current && toCome.delete(own.current)),
    onError,
  };
}

/** A picture on a canvas. It retries failed requests, and the capture of the canvas waits for it. */
export function ComingPicture(props: Omit<ImageProps, 'onLoad' | 'onError'>) {
  const { source } = props;
  const { tries, onLoad, onError } = useComing(typeof source === 'string' ? source : (source as ImageURISource).uri);
  return <TintedImage key={tries} fadeDuration={0} {...props} onLoad={onLoad} onError={onError} />;
}

/** The longest time to wait for pictures to load, or for a response of their host, in milliseconds. */
const longestWait = 15_000;

/**
 * Returns whether a picture may still load, in which case the capture should wait for it. Pictures that can't be
 * decoded, or that neither their host nor this device has, are missing on the canvas too.
 */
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
  if (keptBack.includes(true)) throw new HttpError('A picture could not be loaded', 'NETWORK');
}

/**
 * Waits until these pictures have loaded, and retries those that have failed. Rejects if the network still prevents one
 * from loading.
 */
export async function allCome(toCome: Set<PictureToCome>): Promise<void> {
  if (toCome.size > 0) await askAgain(toCome);
  // Tries a second time: the network may have come back only after the first attempt, when `isKeptBack` sent a request
  // to the picture's host.
  if (toCome.size > 0) await askAgain(toCome);
}
