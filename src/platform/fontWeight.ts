import { isLoaded } from 'expo-font';
import type { TextStyle } from 'react-native';

import { system } from './system';

const isBold = ({ fontWeight }: TextStyle) => /^(bold|[789]00)$/.test(String(fontWeight));

/** Android knows loaded fonts only in weights below 700, and writes bolder texts in its own. */
export const keptInFont = (style: TextStyle): TextStyle =>
  system.os === 'android' && isBold(style) && style.fontFamily && isLoaded(style.fontFamily)
    ? { ...style, fontWeight: '600' }
    : style;
