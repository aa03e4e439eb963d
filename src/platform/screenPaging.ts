import type { RefObject } from 'react';
import type { ScrollView } from 'react-native';

/** For a scrolling view whose rows are as high as itself: a flick goes on by one, however strong it is. */
export const screenPaging = {
  frame: { pagingEnabled: true, disableIntervalMomentum: true },
  page: undefined,
  /** Turns the pages by mouse, where there is one. */
  useMouse: (_scroll: RefObject<ScrollView | null>, _canSwipe: boolean) => {},
};
