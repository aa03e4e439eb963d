import { Screen } from '@/theme/Screen';

const query = '?x-oss-process=image%2Fresize%2Cw_';
const quality = Screen.isAndroid ? '%2Fquality%2Cq_70%2Fformat%2Cwebp' : '%2Fquality%2Cq_75';

/** The address of a smaller copy. An animated picture keeps its format, and has a width of its own. */
export function thumbnail(address: string, width: number, animatedWidth: number): string {
  if (address.includes('.gif')) return `${address}${query}${animatedWidth}`;
  return `${address}${query}${width}${quality}`;
}

const isWide = Screen.width > 500;

/** What a tile shows of a picture. A larger view has it at once, until its own is there. */
export const tilePicture = (address: string) => thumbnail(address, isWide ? 800 : 400, isWide ? 600 : 300);
