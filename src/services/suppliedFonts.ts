/**
 * The fonts that users can download in addition to the built-in ones. Templates, elements and the layouts of seals
 * refer to them by id. The name of a font file is its MD5 hash.
 */
import type { FontRecord } from '@/api/fonts';

const free = { type: 'ttf', fontWeight: 'normal' } as const;
const simplified = { ...free, locale: 'simplified' } as const;
const traditional = { ...free, locale: 'traditional' } as const;
const latin = { ...free, locale: 'english' } as const;

/** The downloadable fonts, in the order in which the app offers them. */
// prettier-ignore
const fonts = [
  { ...simplified, id: 201, name: '宋体', md5: 'b7f5165c92e540d6d4fccb0d1c5fb872', filesize: '4M', lineHeightScale: 1.2 },
  { ...simplified, id: 203, name: '文楷', md5: '122fe53c7511fdb79c3e7f3ad9979244', filesize: '5M', lineHeightScale: 1.2 },
  { ...simplified, id: 202, name: '粗宋', md5: '0e996449a9eb70d6c7c47805f07380b7', filesize: '3M', lineHeightScale: 1.2 },
  { ...simplified, id: 204, name: '得意黑', md5: 'cbe558343f8a6e0034005cc32727f888', filesize: '2M', lineHeightScale: 1.2 },
  { ...simplified, id: 66, name: '小薇', md5: '5be98c8a5f07be91d09e27f77a4043f3', filesize: '6M', lineHeightScale: 1.2 },
  { ...simplified, id: 205, name: '快乐体', md5: '114ad93b5f6b411cb038543470f2be85', filesize: '2M', lineHeightScale: 1.2 },
  { ...traditional, id: 161, name: '行书', md5: '783e71f8f3d8a0b2c13786053ec6ce6f', filesize: '4M', lineHeightScale: 1.3 },
  { ...traditional, id: 167, name: '魏碑', md5: '1b309d701a75dfcbab64255e3cd1a7c9', filesize: '5M', lineHeightScale: 1.3 },
  { ...traditional, id: 43, name: '隶意', md5: '39a257e0c0c21bb5eb0655379b16e42e', filesize: '3M', lineHeightScale: 1.2 },
  { ...traditional, id: 163, type: 'otf', name: '圆朱', md5: '82415151dbe3d3eceb890267e3a0b6f5', filesize: '4M', lineHeightScale: 1.3 },
  { ...latin, id: 131, name: '英文签名', md5: 'bf94596ed0a6d89ce1871caa03a2ba68', filesize: '0.4M', lineHeightScale: 1 },
  { ...latin, id: 221, name: 'Playfair', md5: 'f083d3d233c60977fde5d857afec24e8', filesize: '0.2M', lineHeightScale: 1 },
  { ...latin, id: 222, name: 'Pacifico', md5: '85bb2d0ec4a0da159de42e89089ccc0b', filesize: '0.3M', lineHeightScale: 1.4 },
  { ...latin, id: 223, name: 'Caveat', md5: 'a6778b61e5f1b85a33ba022438008240', filesize: '0.3M', lineHeightScale: 1 },
  { ...latin, id: 224, name: 'Cinzel', md5: '7fa8033ca19d3d9dea10e6f019712228', filesize: '0.1M', lineHeightScale: 1 },
] satisfies FontRecord[];

export type SuppliedFontId = (typeof fonts)[number]['id'];

/** Returns the records of the fonts. `address` converts a path on the service to a URL. */
export const suppliedFonts = (address: (path: string) => string): FontRecord[] =>
  fonts.map((font) => ({
    ...font,
    file: `${font.md5}.${font.type}`,
    url: address(`/fonts/${font.md5}.${font.type}`),
    preview: address(`/fonts/${font.id}.png`),
  }));
