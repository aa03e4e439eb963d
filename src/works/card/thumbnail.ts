import { copyOf } from '@/platform/pictureCopies';
import { Screen } from '@/theme/Screen';

/** Returns the URL of a smaller copy of a picture. For GIFs, `animatedWidth` is the width of the copy. */
export const thumbnail = (address: string, width: number, animatedWidth: number) =>
  copyOf(address, { width: address.includes('.gif') ? animatedWidth : width });

const isWide = Screen.width > 500;

/**
 * Returns the URL of the picture copy that tiles show. Larger views show the same copy, which is already cached, until
 * their own has loaded.
 */
export const tilePicture = (address: string) => thumbnail(address, isWide ? 800 : 400, isWide ? 600 : 300);

/** Returns the URL of the picture copy that cards show. */
export const cardPicture = (address: string) =>
  Screen.width > 500 ? thumbnail(address, 1500, 1000) : thumbnail(address, 750, 500);
