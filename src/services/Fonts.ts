/** The fonts that are available for text, and the user's text scale. */
import liuJianMaoCao from '@expo-google-fonts/liu-jian-mao-cao/LiuJianMaoCao_400Regular.ttf';
import maShanZheng from '@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf';
import zhiMangXing from '@expo-google-fonts/zhi-mang-xing/400Regular/ZhiMangXing_400Regular.ttf';

import type { FontRecord } from '@/api/fonts';
import { plainFileName } from '@/platform/fileNames';
import { files } from '@/platform/files';
import { fontLoader } from '@/platform/fontLoader';
import { registerFonts } from '@/platform/shippedFonts';
import { system } from '@/platform/system';
import seal from '~assets/fonts/seal.otf';

import { Constants } from './Constants';
import { jsonStore } from './jsonStore';

/** A downloaded font that has been registered, so that text can use it. */
export interface LoadedFont extends Omit<FontRecord, 'family'> {
  family: string;
  traditionalChinese: boolean;
}

const isAndroid = system.os === 'android';
const sealFamily = isAndroid ? '汉仪篆书繁' : 'HYj1gf';

registerFonts({
  'Zhi Mang Xing': zhiMangXing,
  'Liu Jian Mao Cao': liuJianMaoCao,
  'Ma Shan Zheng': maShanZheng,
  [sealFamily]: seal,
});

const builtIn = { name: 'Quillet', weight: 0, isLocal: true };

/** The built-in fonts, by the keys that templates use for them. */
const fonts: Record<string, FontRecord & { family: string }> = {
  default: { ...builtIn, id: 1, family: 'Heiti SC', lineHeightScale: 1.2, fontWeight: 'bold' },
  Shouji: { ...builtIn, id: 2, family: 'Zhi Mang Xing', lineHeightScale: isAndroid ? 1.2 : 1 },
  Shufa: { ...builtIn, id: 3, family: 'Liu Jian Mao Cao', lineHeightScale: 1 },
  Zhushi: { ...builtIn, id: 4, family: 'Ma Shan Zheng', lineHeightScale: 1 },
  Zhuanti: {
    ...builtIn,
    id: 0,
    family: sealFamily,
    lineHeightScale: 1,
    requireVersion: '2.3.0',
    traditionalChinese: true,
  },
};

/**
 * Finds the built-in font that another version of the app stored in a document. Its key is the same, but the family
 * name differs between versions, and earlier ones didn't store that a font has only traditional characters. Returns
 * undefined if the stored record is current.
 */
function ownFont({ isLocal, fontName, family, traditionalChinese }: Partial<FontRecord>) {
  const own = isLocal && fontName && Object.hasOwn(fonts, fontName) ? fonts[fontName] : undefined;
  return own?.family === family && (traditionalChinese || !own?.traditionalChinese) ? undefined : own;
}

const scaleKey = 'global-font-scale';

export const Fonts = {
  /** The font weight of bold captions. */
  bold1: isAndroid ? ('500' as const) : ('800' as const),

  /**
   * The downloaded fonts that have been loaded since the app started, by file name. A work keeps using the font file it
   * was made with, even if a newer file of the font exists.
   */
  loadedFonts: {} as Record<string, LoadedFont>,

  getFonts: () => fonts,

  getDefaultFont: () => fonts.default,

  /** Whether this font family is the seal script, in which seals show their text as it was typed. */
  isSealScript: (family?: string) => family === sealFamily,

  /** Returns the built-in font with this key, or the default font. If `font` is a record, returns the record. */
  getFont: <Font extends object>(font: string | Font) =>
    typeof font === 'string' ? fonts[Object.hasOwn(fonts, font) ? font : 'default'] : (ownFont(font) ?? font),

  /** Returns the path of a downloaded font, and whether the file exists. */
  async checkFont({ file }: Pick<FontRecord, 'file'>): Promise<{ result: boolean; fontPath: string }> {
    const name = plainFileName(file);
    const fontPath = `${Constants.cachePath}/fonts/${name ?? ''}`;
    return { result: name !== null && (await files.exists(fontPath)), fontPath };
  },

  getLoadedFont(font?: FontRecord | null): FontRecord | undefined {
    if (!font) return undefined;
    // Some templates refer to a built-in font only by its family name.
    if (font.isLocal || (font.family && !font.file)) return ownFont(font) ?? (font.family ? font : undefined);
    return font.id === undefined ? undefined : Fonts.loadedFonts[font.file!];
  },

  /** Resolves with a font that text can use. Rejects if the font has to be downloaded first. */
  async loadFont(font: FontRecord): Promise<FontRecord> {
    const ready = Fonts.getLoadedFont(font);
    if (ready) return ready;

    const { result, fontPath } = await Fonts.checkFont(font);
    if (!result) throw new Error("font doesn't exists");
    const family = await fontLoader.register(`${font.name} ${font.file}`, fontPath, font.type ?? 'ttf');
    if (!family) throw new Error('font load error');

    // Documents store this record, and other devices download the font with its help.
    const loaded = { ...font, family, traditionalChinese: font.locale === 'traditional' };
    Fonts.loadedFonts[font.file!] = loaded;
    return loaded;
  },

  /** Applies the stored text scale to the whole app. */
  async getFontScale(): Promise<{ fontScale: number }> {
    const stored = await jsonStore.get<{ fontScale: number }>(scaleKey).catch(() => null);
    const scale = stored ?? { fontScale: 1 };
    globalThis.fontScale = scale.fontScale;
    return scale;
  },

  setFontScale(fontScale: number): void {
    globalThis.fontScale = fontScale;
    jsonStore.set(scaleKey, { fontScale }).catch(() => undefined);
  },
};
