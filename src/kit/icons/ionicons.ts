/** Version 3 of Ionicons. Stored templates contain its glyph names, such as "ios-arrow-back" and "md-close". */
import { loadAsync } from 'expo-font';

import file from '~assets/fonts/ionicons.ttf';

import type { GlyphFont } from './iconSet';
import glyphMap from './ionicons.json';

const font: GlyphFont = {
  glyphMap,
  getFontFamily: () => 'ionicons-3',
  loadFont: () => loadAsync('ionicons-3', file),
};

export default font;
