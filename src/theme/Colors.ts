import { Theme } from './Theme';

/** Colours by name. What the theme has, such as grounds and text, stands in `Theme`. */
export const Colors = {
  /** The choices that colour fields offer. */
  colors: ['#ffffff', '#000000', '#c04633', '#ffbd17', '#037ad0', '#07ae88'],
  goldenYellow: '#FED714',
  brightOrange: '#ff6602',
  greyishBrown: '#464646',
  orangeyYellow: '#f9d04a',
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
