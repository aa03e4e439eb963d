/**
 * Addresses of smaller copies of pictures. The image host creates these copies, and in browsers the service worker does
 * the same for stored files.
 */
import { PixelRatio, Platform } from 'react-native';

import type { PictureSize } from './contracts';

interface Look {
  quality?: number;
  format?: 'webp';
}

interface Copy extends Partial<PictureSize>, Look {
  /** If true, the copy covers `width` × `height`. Otherwise it fits into them. */
  covers?: boolean;
}

const usual: Look = Platform.OS === 'android' ? { quality: 70, format: 'webp' } : { quality: 75 };

/**
 * Returns the address of a smaller copy of a picture. Replaces the parameters of an address that already refers to a
 * copy. GIFs are only scaled, so that they stay animated, unless `quality` is set.
 */
export function copyOf(address: string, { width, height, covers, ...look }: Copy): string {
  const { quality, format }: Look = look.quality ? look : address.includes('.gif') ? {} : usual;
  const size = [covers && 'm_mfit', width && `w_${width}`, height && `h_${height}`].filter(Boolean).join();
  const steps = ['image', `resize,${size}`, quality && `quality,q_${quality}`, format && `format,${format}`];
  return `${address.split('?')[0]}?x-oss-process=${encodeURIComponent(steps.filter(Boolean).join('/'))}`;
}

/** The longest side of a copy, in pixels. Larger copies would hardly save any data. */
const largestCopy = 2048;

/**
 * Rounds a length up to one of a few steps, so that a picture needs no new copy each time the user resizes it a little.
 */
const step = (length: number) => Math.ceil(2 ** (Math.ceil(2 * Math.log2(Math.max(length, 64))) / 2));

/** Whether an address refers to a whole picture, and not to a copy already. GIFs would lose quality. */
const isPlain = (address: string) => /^[^?#]+\.(jpe?g|png|webp)$/i.test(address);

/** Returns the address of a copy that covers `width` × `height` pixels, whatever the picture's proportions. */
export function copyAddress(address: string, { width, height }: PictureSize): string {
  const [copyWidth, copyHeight] = [step(width), step(height)];
  if (!isPlain(address) || Math.max(copyWidth, copyHeight) > largestCopy) return address;
  return copyOf(address, { width: copyWidth, height: copyHeight, covers: true, quality: 95 });
}

/** Whether an address refers to a whole picture on the network, and not to a file of this device. */
const isRemote = (address: string) => address.startsWith('http') && isPlain(address);

/** The width and height of the copies that `avatarCopy` returns, in pixels: enough for 64 points on most phones. */
const avatarSide = 200;

/** Returns the address of a profile picture's small copy. All lists share it, so that it is loaded only once. */
export const avatarCopy = (address?: string) =>
  address && isRemote(address) ? copyOf(address, { width: avatarSide, height: avatarSide, covers: true }) : address;

/** The number of pixels in the largest picture that Android can draw. Apps crash with larger ones. */
const mostPixels = 25_000_000;

export const isDrawable = ({ width, height }: PictureSize) => width * height <= mostPixels;

/** Returns the largest size in which Android can draw a picture, with the same proportions. */
export function mostDrawable({ width, height }: PictureSize): PictureSize {
  const scale = Math.sqrt(mostPixels / (width * height));
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) };
}

/**
 * Returns the address of a picture that the user can view at full size and zoom into, or of a smaller copy if the
 * picture is too large to be drawn.
 */
export const drawableAddress = (address: string, size: PictureSize): string =>
  isDrawable(size) ? address : copyAddress(address, { width: largestCopy, height: largestCopy });

/**
 * Returns the address of a copy that looks like the picture itself as long as the user doesn't zoom in. Its shorter side
 * has as many pixels as the screen is wide, so that it suits a rotated phone, too. `screenWidth` is in points.
 */
export function screenCopy(address: string, size: PictureSize, screenWidth: number): string {
  // With fewer than 3 pixels per point, small text would look blurred on computers, also after zooming the page.
  const side = Math.ceil(screenWidth * Math.max(PixelRatio.get(), 3));
  // A copy with almost as many pixels would save too little data. This also applies to long screenshots, which users
  // enlarge anyway to read them.
  const savesData = side < 0.7 * Math.min(size.width, size.height);
  if (!savesData || !isRemote(address)) return drawableAddress(address, size);
  return copyOf(address, { width: side, height: side, covers: true, quality: 85 });
}
