/** How phones decode pictures: with how many pixels, and what they hold in memory. */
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

/** As large as phones take them today. Nothing else in memory counts beside such photos. */
export const largePhoto = { uri: 'file:///mock/document/large.jpg', width: 4160, height: 3120 };

export async function takeLargePhoto() {
  const { width, height } = largePhoto;
  const grey = sharp({ create: { width, height, channels: 3, background: '#808080' } });
  keepFile(largePhoto.uri, await grey.jpeg().toBuffer());
  return largePhoto;
}

// ---------------------------------------------------------------- on the screen

/** In pixels, as it is laid out: what enlarges it afterwards doesn't count. */
function roomOf(view: Drawn): Size {
  for (let each: Drawn | null = view; each; each = each.return) {
    const { width, height } = StyleSheet.flatten(each.memoizedProps?.style) ?? {};
    if (typeof width === 'number' && typeof height === 'number')
      return { width: width * PixelRatio.get(), height: height * PixelRatio.get() };
  }
  throw new Error('A picture without a size');
}

/** Of the pixels that the large photo has across, those that this view shows. */
function pixelsAcross(view: Drawn): number {
  const { width, height } = largePhoto;
  const room = roomOf(view);
  const needed = Math.max(room.width / width, room.height / height);
  // iPhones decode as many as the view has, `RCTDecodeImageWithData`.
  if (Platform.OS === 'ios') return width * Math.min(needed, 1);
  // Android: all of them, or a half, a quarter … until none of the sides is longer than 2048, Fresco's `DownsampleUtil`.
  if (view.memoizedProps.resizeMethod === 'none') return width;
  let part = 1;
  while (2 / (3 * part) > needed || width / part > 2048) part *= 2;
  return width / part;
}

const isLargePhoto = ({ type, memoizedProps }: Drawn) =>
  type === 'Image' && memoizedProps.source?.uri === largePhoto.uri;

/** All that is on the screen with this component. React keeps two records of each, and its own may be the other one. */
function screenOf(component: { _reactInternals: Drawn }): Drawn {
  let root = component._reactInternals;
  while (root.return) root = root.return;
  return (root.stateNode as { current: Drawn }).current;
}

const isSeen = ({ memoizedProps }: Drawn) => StyleSheet.flatten(memoizedProps.style)?.opacity !== 0;

/** How many pixels the large photo has across, in each of these views that shows it. */
export const photosIn = (views: Drawn[]) => views.filter(isLargePhoto).filter(isSeen).map(pixelsAcross);

/** A phone with 3 GB ends an app that takes more, in bytes. */
const memory = 250_000_000;

/** What scripts have decoded and not released. */
let heldByScripts = 0;

/** `drawn`: all that is on the screen. */
export function weigh(drawn: Drawn[], more = 0) {
  const shown = drawn.filter(isLargePhoto).map((view) => pixelsAcross(view) ** 2 * (3 / 4) * 4);
  const held = shown.reduce((sum, bytes) => sum + bytes, heldByScripts + more);
  if (held > memory) fail(`Decoded photos take more than ${memory / 1e6} MB`);
}

/** The same for pictures that were taken of views. */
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

// ---------------------------------------------------------------- in scripts

const fetchPicture = async (address: string) =>
  address.startsWith('http') ? (await download(address)).bytes : readFile(address);

jest.spyOn(Image, 'prefetch').mockImplementation(async () => true);
jest.spyOn(Image, 'getSize').mockImplementation(async (address, tell?: (width: number, height: number) => void) => {
  const { width, height } = await sharp(await fetchPicture(address)).metadata();
  tell?.(width, height);
  return { width, height };
});

/** Whatever was decoded stays in memory until it is released, and can't be used afterwards. */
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
