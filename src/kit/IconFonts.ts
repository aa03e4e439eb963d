import type glyphMap from './icons/iconfont.json';
import { iconSet } from './icons/iconSet';

export type IconFontName = keyof typeof glyphMap;

/** The set of icons that were drawn for this app. Its font file is `iconfont.ttf`. */
export const IconFonts = iconSet<IconFontName>(() => import('./icons/iconfont'));
