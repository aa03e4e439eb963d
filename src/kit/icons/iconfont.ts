import { loadAsync } from 'expo-font';

import file from '~assets/fonts/iconfont.ttf';

import glyphMap from './iconfont.json';
import type { GlyphFont } from './iconSet';

const font: GlyphFont = {
  glyphMap,
  getFontFamily: () => 'iconfont',
  loadFont: () => loadAsync('iconfont', file),
};

export default font;
