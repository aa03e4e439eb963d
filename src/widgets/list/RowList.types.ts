import type { ReactElement, Ref } from 'react';
import type { FlatListProps, StyleProp, ViewStyle } from 'react-native';

import type { ListItem } from './listRows';
import type { DrawRow } from './Row';

export interface RowListHandle {
  scrollToOffset(place: { offset: number; animated?: boolean }): void;
  scrollToEnd(options?: { animated?: boolean }): void;
  scrollToIndex(place: { index: number; animated?: boolean }): void;
}

/** What screens say of a list; phones take it as it is. */
export interface ListSettings extends Pick<
  FlatListProps<unknown>,
  | 'bounces'
  | 'initialNumToRender'
  | 'onContentSizeChange'
  | 'onScroll'
  | 'removeClippedSubviews'
  | 'scrollEventThrottle'
> {
  /** Names items, or in a list of two columns the rows that hold them. */
  onViewableItemsChanged?: FlatListProps<any>['onViewableItemsChanged'];
  /** The first row stands at the bottom, as in a chat. */
  inverted?: boolean;
  /** While rows come at its beginning, as they do in a chat. Browsers always keep the line of who reads. */
  keepsLine?: boolean;
  /** False: the list is as high as its rows, and what is around it scrolls. */
  scrollEnabled?: boolean;
  /** How many heights of the list are kept alive. */
  windowSize?: number;
  /** Phones alone report it. */
  onScrollBeginDrag?: () => void;
}

/** Rows under one another, of which only those near the visible ones exist. Phones and browsers have one of their own. */
export interface RowListProps<Row extends ListItem> extends ListSettings {
  ref: Ref<RowListHandle>;
  data: Row[];
  drawRow: DrawRow<Row>;
  header?: ReactElement | null;
  footer: ReactElement;
  showsVerticalScrollIndicator: boolean;
  style?: StyleProp<ViewStyle>;
  /** About how high a row is, when that is known before any is drawn. */
  rowHeight?: number;
  /** The height in which the rows are seen. */
  onFrameHeight: (height: number) => void;
  /** Phones report whether the last row has been drawn: before that their list isn't as high as its rows. */
  onWhole: (isWhole: boolean) => void;
  onScrollEndDrag: () => void;
}
