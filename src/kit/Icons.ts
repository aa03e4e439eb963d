/**
 * The icon sets by name. Screens and the elements of templates refer to an icon by the names of its set and its glyph.
 */
import type { ComponentProps } from 'react';

import { IconFonts } from './IconFonts';
import { iconSet } from './icons/iconSet';
import type glyphMap from './icons/ionicons.json';

export type IoniconName = keyof typeof glyphMap;

/** The glyph names of an icon set from `@expo/vector-icons`. */
type Names<Set extends { default: React.ComponentType<any> }> = ComponentProps<Set['default']>['name'];

export const Icons = {
  FontAwesome: iconSet<Names<typeof import('@expo/vector-icons/FontAwesome')>>(
    () => import('@expo/vector-icons/FontAwesome'),
  ),
  Entypo: iconSet<Names<typeof import('@expo/vector-icons/Entypo')>>(() => import('@expo/vector-icons/Entypo')),
  EvilIcons: iconSet<Names<typeof import('@expo/vector-icons/EvilIcons')>>(
    () => import('@expo/vector-icons/EvilIcons'),
  ),
  Foundation: iconSet<Names<typeof import('@expo/vector-icons/Foundation')>>(
    () => import('@expo/vector-icons/Foundation'),
  ),
  Ionicons: iconSet<IoniconName>(() => import('./icons/ionicons')),
  MaterialIcons: iconSet<Names<typeof import('@expo/vector-icons/MaterialIcons')>>(
    () => import('@expo/vector-icons/MaterialIcons'),
  ),
  Octicons: iconSet<Names<typeof import('@expo/vector-icons/Octicons')>>(() => import('@expo/vector-icons/Octicons')),
  Zocial: iconSet<Names<typeof import('@expo/vector-icons/Zocial')>>(() => import('@expo/vector-icons/Zocial')),
  IconFonts,
};
