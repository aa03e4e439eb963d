import { Theme } from './Theme';

/**
 * Colours by name. The names of a light page stand for the dark theme's values: `white` and `whiteTwo`
 * are its grounds, `pureBlack` and `titleWhite` its text, `black` its dimmed text.
 */
export const Colors = {
  /** The choices that colour fields offer. */
  colors: ['#ffffff', '#000000', '#c04633', '#ffbd17', '#037ad0', '#07ae88'],
  white: Theme.backgroundLight,
  titleWhite: Theme.common.fontColor,
  goldenYellow: '#FED714',
  brightOrange: '#ff6602',
  whiteTwo: Theme.background,
  greyishBrown: '#464646',
  black: Theme.common.fontColorLight,
  orangeyYellow: '#f9d04a',
  pureBlack: Theme.common.fontColor,
  lightBlack: '#161616',
  paleBlack: '#333333',
  grey: '#999999',
  darkGrey: '#666666',
  paleGrey: '#f8f8f8',
  lightGrey: '#eeeeee',
  moreLightGrey: '#f2f2f2',
  blue: '#1297ff',
  red: '#FF5B12',
  darkRed: '#7E5621',
  border: Theme.common.borderColor,
};
