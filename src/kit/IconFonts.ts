import type glyphMap from './icons/iconfont.json';
import { iconSet } from './icons/iconSet';

export type IconFontName = keyof typeof glyphMap;

/** The app's own icons. */
export const IconFonts = iconSet<IconFontName>(() => import('./icons/iconfont'));
