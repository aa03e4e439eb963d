import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import { system } from './system';

/**
 * How much lower the lines of a text are on iPhones, in points. React Native 0.86 can make the box of a text lower than
 * its lines by a tiny fraction of a point (`PixelGrid.cpp`), and iOS then leaves out the last line. This difference is
 * larger than that fraction. It is also so small that the box keeps its height, which is rounded up to whole pixels.
 * React Native 0.88.1 fixes the fault.
 */
const spare = system.os === 'ios' && !system.isBrowser ? 0.001 : 0;

/** Returns the style of a text with a line height at which iPhones draw its last line, too. */
export function withLastLine(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  const { lineHeight } = (spare && StyleSheet.flatten(style)) || {};
  return lineHeight ? [style, { lineHeight: lineHeight - spare }] : style;
}
