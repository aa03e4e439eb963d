import type { RefObject } from 'react';
import type { ScrollView } from 'react-native';

/**
 * The props of a scroll view whose rows are as high as the view itself. A flick scrolls by one row, however fast it is.
 */
export const screenPaging = {
  frame: { pagingEnabled: true, disableIntervalMomentum: true },
  page: undefined,
  /** Lets the mouse turn the pages. Phones have none, so this does nothing. */
  useMouse: (_scroll: RefObject<ScrollView | null>, _canSwipe: boolean) => {},
};
