/**
 * For screens that are written as for a light page: their pure white turns into the dark ground and
 * their pure black into light text.
 */
import { StyleSheet as PlatformStyleSheet } from 'react-native';

import { Theme } from '@/theme/Theme';

/** The theme by the names that such screens have for it. */
export const pageColors = {
  white: Theme.backgroundLight,
  whiteTwo: Theme.background,
  black: Theme.common.fontColorLight,
  pureBlack: Theme.common.fontColor,
  titleWhite: Theme.common.fontColor,
};

type NamedStyles<T> = PlatformStyleSheet.NamedStyles<T>;

const darkColors: Record<string, string> = {
  '#fff': '#000001',
  '#ffffff': '#000001',
  '#000': '#fffffe',
  '#000000': '#fffffe',
};

function darken(style: object): object {
  const dark: Record<string, unknown> = { ...style };
  for (const key of ['color', 'backgroundColor']) {
    const color = dark[key];
    if (typeof color === 'string' && color in darkColors) dark[key] = darkColors[color];
  }
  return dark;
}

export const StyleSheet = {
  create<T extends NamedStyles<T> | NamedStyles<any>>(styles: T & NamedStyles<any>): T {
    const dark = Object.entries(styles).map(([name, style]) => [name, darken(style)]);
    return PlatformStyleSheet.create(Object.fromEntries(dark));
  },
};
