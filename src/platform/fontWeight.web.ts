import type { TextStyle } from 'react-native';

/** Browsers make any font bold. */
export const keptInFont = (style: TextStyle): TextStyle => style;
