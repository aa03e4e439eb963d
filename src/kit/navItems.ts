import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

import type { Navigator } from '@/services/navigation/Navigator';

import type { IoniconName } from './Icons';

/** The content of a screen's navigation bar. */
export interface NavItems {
  title?: {
    text?: string;
    style?: StyleProp<TextStyle>;
    /** A component that is rendered in place of the title's text. */
    component?: ReactNode;
  };
  /** The item at the left end of the navigation bar. By default it is a back arrow. */
  leftItem?: {
    hide?: boolean;
    component?: ReactNode;
    text?: string;
    style?: StyleProp<ViewStyle>;
    textStyle?: StyleProp<TextStyle>;
    icon?: IoniconName;
    iconSize?: number;
  };
  rightItem?: {
    text?: string;
    style?: StyleProp<TextStyle>;
    component?: ReactNode;
  };
  /** The colour of the title, the left icon and the right text. */
  fontColor?: string;
  /** Overrides the style of the whole navigation bar. */
  style?: StyleProp<ViewStyle>;
  /** Called when the user taps the left item, instead of closing the screen. */
  onPop?: () => void;
  /** Called when the user taps the right text, unless the screen has its own `onRight`. */
  onRight?: () => void;
}

/** What the navigation bar needs from its screen. */
export interface BarOwner {
  navItems?: NavItems;
  navigator: Navigator;
  statusBarHidden?: boolean;
  onRight?(): void;
}
