/** The third edition of the Ionicons, whose names ("ios-arrow-back", "md-close") stand in stored templates. */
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
