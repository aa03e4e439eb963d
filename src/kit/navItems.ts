import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

import type { Navigator } from '@/services/navigation/Navigator';

import type { IoniconName } from './Icons';

/** What a screen's navigation bar shows. */
export interface NavItems {
  title?: {
    text?: string;
    style?: StyleProp<TextStyle>;
    /** Drawn in place of the text. */
    component?: ReactNode;
  };
  /** A back arrow, unless it says otherwise. */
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
  /** Of the title, the left icon and the right text. */
  fontColor?: string;
  /** Laid over the whole bar. */
  style?: StyleProp<ViewStyle>;
  /** A press on the left item, in place of closing the screen. */
  onPop?: () => void;
  /** A press on the right text, unless the screen has an `onRight` of its own. */
  onRight?: () => void;
}

/** What the bar asks of its screen. */
export interface BarOwner {
  navItems?: NavItems;
  navigator: Navigator;
  statusBarHidden?: boolean;
  onRight?(): void;
}
