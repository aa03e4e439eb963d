import { Theme } from './Theme';

/** Named colours. `Theme` has those of the interface, such as backgrounds and text. */
export const Colors = {
  /** The preset colours of colour pickers. */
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
