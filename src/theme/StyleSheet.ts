/**
 * The style sheets of screens. Screens are written as for a light page; here their pure white turns
 * into the dark ground and their pure black into light text. The kit's own frames, whose colours are
 * final, use the platform's style sheet.
 */
import { StyleSheet as PlatformStyleSheet } from 'react-native';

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
