/**
 * Style sheets for screens that were designed for a light background. Pure white becomes almost black, and pure black
 * becomes almost white.
 */
import { StyleSheet as PlatformStyleSheet } from 'react-native';

import { Theme } from '@/theme/Theme';

/** The colours of the theme, by the names that screens with a light design use for them. */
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
