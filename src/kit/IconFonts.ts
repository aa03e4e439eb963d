import type glyphMap from './icons/iconfont.json';
import { iconSet } from './icons/iconSet';

export type IconFontName = keyof typeof glyphMap;

/** The icon set that was drawn for this app. */
export const IconFonts = iconSet<IconFontName>(() => import('./icons/iconfont'));
