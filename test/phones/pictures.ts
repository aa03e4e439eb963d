/** Simulates how phones decode pictures: at which resolution, and how much memory they need. */
import { randomUUID } from 'node:crypto';

import { Image, PixelRatio, Platform, StyleSheet } from 'react-native';
import sharp, { type Sharp } from 'sharp';

import { type Drawn, within } from './drawn';
import { fail } from './failures';
import { download } from './network';
import { answerFor, keepFile, photo, readFile } from './packages';

interface Size {
  width: number;
  height: number;
}

/**
 * A photo in the resolution of today's phone cameras. Compared with such photos, everything else in memory is
 * negligible.
 */
export const largePhoto = { uri: 'file:///mock/document/large.jpg', width: 4160, height: 3120 };

export async function takeLargePhoto() {
  const { width, height } = largePhoto;
  const grey = sharp({ create: { width, height, channels: 3, background: '#808080' } });
  keepFile(largePhoto.uri, await grey.jpeg().toBuffer());
  return largePhoto;
}

// ---------------------------------------------------------------- pictures in views

/** Returns the size at which a view is laid out, in pixels. Transforms that enlarge the view afterwards don't count. */
function roomOf(view: Drawn): Size {
  for (let each: Drawn | null = view; each; each = each.return) {
    const { width, height } = StyleSheet.flatten(each.memoizedProps?.style) ?? {};
    if (typeof width === 'number' && typeof height === 'number')
      return { width: width * PixelRatio.get(), height: height * PixelRatio.get() };
  }
  throw new Error('A picture without a size');
}

/** Returns the width of the large photo in pixels after it has been decoded for a view. */
function pixelsAcross(view: Drawn): number {
  const { width, height } = largePhoto;
  const room = roomOf(view);
  const needed = Math.max(room.width / width, room.height / height);
  // iOS decodes at the resolution of the view, see `RCTDecodeImageWithData`.
  if (Platform.OS === 'ios') return width * Math.min(needed, 1);
  // Android decodes at the full resolution, or divides it by a power of two until neither side is longer than 2048
  // pixels, see `DownsampleUtil` in Fresco.
  if (view.memoizedProps.resizeMethod === 'none') return width;
  let part = 1;
  while (2 / (3 * part) > needed || width / part > 2048) part *= 2;
  return width / part;
}

const isLargePhoto = ({ type, memoizedProps }: Drawn) =>
  type === 'Image' && memoizedProps.source?.uri === largePhoto.uri;

/**
 * Returns the root fiber of the screen that contains a component. React stores two fibers for each component, and the
 * component may refer to the outdated one.
 */
function screenOf(component: { _reactInternals: Drawn }): Drawn {
  let root = component._reactInternals;
  while (root.return) root = root.return;
  return (root.stateNode as { current: Drawn }).current;
}

const isSeen = ({ memoizedProps }: Drawn) => StyleSheet.flatten(memoizedProps.style)?.opacity !== 0;

/** Returns the decoded width of the large photo in pixels, for each visible view that shows it. */
export const photosIn = (views: Drawn[]) => views.filter(isLargePhoto).filter(isSeen).map(pixelsAcross);

export const isRemotePicture = ({ type, memoizedProps }: Drawn) =>
  type === 'Image' && Boolean(memoizedProps.source?.uri?.startsWith('http'));

/** `isDown` makes all requests for pictures fail. */
export const pictureHost = { isDown: false };

const withoutPicture = new WeakSet<object>();

/** Returns whether the picture of a view failed to load. */
export const lacksPicture = ({ stateNode }: Drawn) => withoutPicture.has(stateNode);

/**
 * Loads the picture of a new view. If that fails, the view stays empty: both `ImageShadowNode.cpp` on iOS and
 * `ReactImageView.kt` on Android only request a picture when its address changes.
 */
export function loadPicture(view: Drawn) {
  const { onLoad, onError } = view.memoizedProps;
  if (pictureHost.isDown && isRemotePicture(view)) {
    withoutPicture.add(view.stateNode);
    onError?.({ nativeEvent: { error: 'There was no response' } });
  } else onLoad?.({ nativeEvent: {} });
}

/** The memory that decoded photos may use, in bytes. A phone with 3 GB of memory terminates an app that needs more. */
const memory = 250_000_000;

/** The memory of pictures that JavaScript code has decoded and not released, in bytes. */
let heldByScripts = 0;

/** Reports an error if decoded photos need too much memory. `drawn` is a list of all rendered views. */
export function weigh(drawn: Drawn[], more = 0) {
  const shown = drawn.filter(isLargePhoto).map((view) => pixelsAcross(view) ** 2 * (3 / 4) * 4);
  const held = shown.reduce((sum, bytes) => sum + bytes, heldByScripts + more);
  if (held > memory) fail(`Decoded photos need more than ${memory / 1e6} MB`);
}

/** The decoded widths of the large photo in the captured views, in pixels. */
export const captured: number[] = [];

async function captureRef(
  view: Parameters<typeof screenOf>[0] | null,
  { format, width, height }: { format: string } & Partial<Size>,
) {
  if (!view) throw new Error('There is no view to capture');
  const screen = within(screenOf(view));
  const { child } = screen.find(({ stateNode }) => stateNode === view)!;
  captured.push(...photosIn(within(child)));
  const size = width && height ? { width, height } : photo;
  weigh(screen, size.width * size.height * 4);
  return keepFile(`file:///mock/cache/ReactNative${randomUUID()}.${format}`, readFile(photo.uri));
}

// ---------------------------------------------------------------- pictures decoded by JavaScript code

const fetchPicture = async (address: string) =>
  address.startsWith('http') ? (await download(address)).bytes : readFile(address);

jest.spyOn(Image, 'prefetch').mockImplementation(async () => true);
jest.spyOn(Image, 'getSize').mockImplementation(async (address, tell?: (width: number, height: number) => void) => {
  const { width, height } = await sharp(await fetchPicture(address)).metadata();
  tell?.(width, height);
  return { width, height };
});

/** Registers a decoded picture, which stays in memory until it is released. It can't be used afterwards. */
function held(bytes: number) {
  let isReleased = false;
  heldByScripts += bytes;
  weigh([]);
  return {
    check() {
      if (isReleased) throw new Error('This picture was released');
    },
    release() {
      if (!isReleased) heldByScripts -= bytes;
      isReleased = true;
    },
  };
}

function manipulate(source: string | { drawn: Buffer }) {
  const isLarge = source === largePhoto.uri;
  const { check, release } = held(isLarge ? largePhoto.width * largePhoto.height * 4 : 0);
  let drawn = typeof source === 'string' ? fetchPicture(source) : Promise.resolve(source.drawn);
  const change = (edit: (picture: Sharp) => Sharp) => {
    check();
    drawn = drawn.then((bytes) => edit(sharp(bytes)).png({ compressionLevel: 1 }).toBuffer());
    return context;
  };
  const context = {
    resize: (size: Size) =>
      change((picture) => picture.resize(Math.round(size.width), Math.round(size.height), { fit: 'fill' })),
    crop: ({ originX, originY, width, height }: Record<string, number>) =>
      change((picture) => {
        const [left, top, wide, high] = [originX, originY, width, height].map(Math.round);
        return picture.extract({ left, top, width: wide, height: high });
      }),
    flip: () => change((picture) => picture.flop()),
    rotate: (degrees: number) => change((picture) => picture.rotate(degrees)),
    async renderAsync() {
      check();
      const bytes = await drawn;
      const { width, height } = await sharp(bytes).metadata();
      const image = held(0);
      const saveAsync = async ({ format }: { format: 'jpeg' | 'png' }) => {
        image.check();
        const file = await sharp(bytes).toFormat(format).toBuffer();
        return { uri: keepFile(`file:///mock/cache/${randomUUID()}.${format}`, file), width, height };
      };
      return { drawn: bytes, width, height, saveAsync, release: image.release };
    },
    release,
  };
  return context;
}

answerFor('react-native-view-shot', { captureRef });
answerFor('expo-image-manipulator', { ImageManipulator: { manipulate } });
