import { isLoaded } from 'expo-font';
import type { TextStyle } from 'react-native';

import { system } from './system';

type Font = Pick<TextStyle, 'fontFamily' | 'fontWeight'>;

/**
 * Returns a text style whose font weight works on Android. Android knows loaded fonts only in one weight, and would
 * replace them by a system font for bold text. If the weight is an invalid string, as documents of other users may
 * contain it, an SVG drawing would crash the app (`FontData.java`).
 */
export function keptInFont<Style extends Font>(style: Style): Style {
  const { fontFamily, fontWeight } = style;
  if (system.os !== 'android' || fontWeight == null) return style;
  if (!/^(normal|bold|[1-9]00)$/.test(String(fontWeight))) return { ...style, fontWeight: undefined };
  const isBold = /^(bold|[6-9]00)$/.test(String(fontWeight));
  return isBold && fontFamily && isLoaded(fontFamily) ? { ...style, fontWeight: '500' } : style;
}
