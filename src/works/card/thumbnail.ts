import { copyOf } from '@/platform/pictureCopies';
import { Screen } from '@/theme/Screen';

/** The address of a smaller copy. An animated picture has a width of its own. */
export const thumbnail = (address: string, width: number, animatedWidth: number) =>
  copyOf(address, { width: address.includes('.gif') ? animatedWidth : width });

const isWide = Screen.width > 500;

/** What a tile shows of a picture. A larger view has it at once, until its own is there. */
export const tilePicture = (address: string) => thumbnail(address, isWide ? 800 : 400, isWide ? 600 : 300);
