import { isLoaded } from 'expo-font';
import type { TextStyle } from 'react-native';

import { system } from './system';

type Font = Pick<TextStyle, 'fontFamily' | 'fontWeight'>;

/**
 * A font as Android writes it. It knows loaded fonts in one weight alone, and takes its own for bolder texts. For a
 * word that is no weight, as somebody else's document may have it, a drawing would end the app.
 */
export function keptInFont<Style extends Font>(style: Style): Style {
  const { fontFamily, fontWeight } = style;
  if (system.os !== 'android' || fontWeight == null) return style;
  if (!/^(normal|bold|[1-9]00)$/.test(String(fontWeight))) return { ...style, fontWeight: undefined };
  const isBold = /^(bold|[6-9]00)$/.test(String(fontWeight));
  return isBold && fontFamily && isLoaded(fontFamily) ? { ...style, fontWeight: '500' } : style;
}
