/**
 * The fonts that people can add to those of the app. Templates and elements name them by id; layouts of
 * seals tell them apart by it. A file's name is its digest.
 *
 * Those for traditional texts lack a few characters in the form used in Taiwan (說, 產, 戶).
 */
import type { FontRecord } from '@/models/records';

const free = { type: 'ttf', fontWeight: 'normal' } as const;
const traditional = { ...free, locale: 'traditional' } as const;

const fonts = [
  { ...traditional, id: 43, name: '隶意', md5: '1f2e0f285e9880b9997a6934dde0957b', filesize: '4M', lineHeightScale: 1.2 },
  { ...traditional, id: 167, name: '魏碑', md5: '59a6f9b21e28e6a6d5b16407cd4db742', filesize: '8M', lineHeightScale: 1.3 },
  { ...traditional, id: 163, name: '方篆', md5: '2d4f23c57791f1a6843e8e1fd4028eba', filesize: '8M', lineHeightScale: 1.3 },
  { ...traditional, id: 161, name: '行书', md5: '2c3083ac7e478c8ae3e2cbf2ede1dcc3', filesize: '5M', lineHeightScale: 1.3 },
  { ...free, id: 66, name: '小薇', md5: '37f123509a126d751af445f2c022b1b0', filesize: '6M', locale: 'simplified', lineHeightScale: 1.2 },
  { ...free, id: 131, name: '英文签名', md5: 'bf94596ed0a6d89ce1871caa03a2ba68', filesize: '0.4M', locale: 'english', lineHeightScale: 1 },
] satisfies FontRecord[];

export type SuppliedFontId = (typeof fonts)[number]['id'];

/** `address` makes an address of a path on the service. */
export const suppliedFonts = (address: (path: string) => string): FontRecord[] =>
  fonts.map((font) => ({
    ...font,
    file: `${font.md5}.${font.type}`,
    url: address(`/fonts/${font.md5}.${font.type}`),
    preview: address(`/fonts/${font.id}.png`),
  }));
