import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';

import type { WorksRecord } from '@/api/works';
import { useUserId } from '@/models/useRecords';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { newList } from '@/widgets/pagedList';
import { listProps } from '@/widgets/PagedLoader';
import type { WorksRow } from '@/works/card/WorksGridItem';

import { FeedList, type FeedSource } from './FeedList';
import { type FeedRow, isItem } from './feedRows';
import { type Promotion, promote } from './promotion';

/** The next page is requested while the user is still two screens away from the end of the list. */
const withoutStops = { endReachedInterval: 300, endReachedDistance: 2 * Screen.height };

/**
 * Creates a feed and loads it when its view is mounted. When a user signs out or switches accounts, the feed is loaded
 * again unless the user has scrolled past its first page. A guest who signs in keeps the loaded feed and the scroll
 * position. Only the `source` of the first render is used. `props` are for the list view.
 */
export function useFeed(source: FeedSource) {
  const [list, setList] = useState(newList<FeedRow>);
  const screen = useContext(NavigationContext);
  const onPromotion = (promotion: Promotion) => promote(promotion, () => screen?.isFocused() ?? true);
  const [feed] = useState(() => new FeedList({ onPromotion, ...source }, setList));
  const userId = useUserId();
  const last = useRef<number>(undefined);

  const follow = useEffectEvent(() => {
    const before = last.current;
    last.current = userId;
    if (source.isFollows) {
      feed.forget();
      if (userId) void feed.open();
    } else if (before === undefined) {
      void feed.open();
    } else if (before !== userId && (before > 0 ? list.page <= 1 : list.page === 0)) {
      void feed.load();
    }
  });
  // A layout effect runs before the first paint, so a stored page that is already in memory shows without a loading
  // indicator.
  useLayoutEffect(() => follow(), [userId]);

  return { feed, list, props: { ...listProps(list, feed), ...withoutStops } };
}

/**
 * Returns a function that opens a work in the full-screen viewer, followed by the works after it in the feed. The
 * function never changes, so that the cards don't re-render together with the list.
 */
export function useViewer(feed: FeedList, search: { filter: 'follows' | 'discover'; type?: string; tags?: string }) {
  const [show] = useState(() => (item: WorksRecord) => {
    const works = feed.list.items.filter((row): row is WorksRow => !isItem(row));
    new Navigator().push('fullScreenWorks', { item, works, ...search });
  });
  return show;
}
