import type { ReactElement, Ref } from 'react';
import type { FlatListProps, StyleProp, ViewStyle } from 'react-native';

import type { ListItem } from './listRows';
import type { DrawRow } from './Row';

export interface RowListHandle {
  scrollToOffset(place: { offset: number; animated?: boolean }): void;
  scrollToEnd(options?: { animated?: boolean }): void;
  scrollToIndex(place: { index: number; animated?: boolean }): void;
}

/** The settings that screens can pass to a list. On phones they are passed to `FlatList` unchanged. */
export interface ListSettings extends Pick<
  FlatListProps<unknown>,
  | 'bounces'
  | 'initialNumToRender'
  | 'onContentSizeChange'
  | 'onScroll'
  | 'removeClippedSubviews'
  | 'scrollEventThrottle'
> {
  /** Reports the items that are visible. In a two-column list it reports the rows that contain them. */
  onViewableItemsChanged?: FlatListProps<any>['onViewableItemsChanged'];
  /** Shows the first row at the bottom, as in a chat. */
  inverted?: boolean;
  /**
   * Keeps the visible rows in place when rows are added at the start of the list. Inverted lists always do this, and in
   * browsers all lists do.
   */
  keepsLine?: boolean;
  /** If false, the list is as high as its rows, and the view around it scrolls. */
  scrollEnabled?: boolean;
  /** The height of the area in which rows are rendered, as a multiple of the list's visible height. */
  windowSize?: number;
  /** The estimated height of a row in points, if it is known before rows are rendered. */
  rowHeight?: number;
  /** Called when the user begins to scroll. Not available in browsers. */
  onScrollBeginDrag?: () => void;
}

/**
 * A vertical list that only renders the rows near the visible ones. Phones and browsers have separate implementations.
 */
export interface RowListProps<Row extends ListItem> extends ListSettings {
  ref: Ref<RowListHandle>;
  data: Row[];
  drawRow: DrawRow<Row>;
  header?: ReactElement | null;
  footer: ReactElement;
  showsVerticalScrollIndicator: boolean;
  style?: StyleProp<ViewStyle>;
  /** Called with the visible height of the list, in points. */
  onFrameHeight: (height: number) => void;
  /**
   * Called on phones with whether the last row has been rendered. Until then, the list's content is lower than all its
   * rows together.
   */
  onWhole: (isWhole: boolean) => void;
  onScrollEndDrag: () => void;
}
