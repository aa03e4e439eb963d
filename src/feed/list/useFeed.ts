import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';

import type { WorksRecord } from '@/api/works';
import { useUserId } from '@/models/useRecords';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { newList } from '@/widgets/pagedList';
import { listProps } from '@/widgets/PagedLoader';
import type { WorksRow } from '@/works/card/WorksGridItem';

import { FeedList, type FeedSource } from './FeedList';
import { type FeedRow, isItem } from './feedRows';

/** The next page comes while the user still reads this one. */
const withoutStops = { endReachedInterval: 300, endReachedDistance: 2 * Screen.height };

/**
 * A feed that opens with its view. The next person gets another one, but a guest who signs in goes on reading at the same
 * place. The source is that of the first drawing. `props` are the list's.
 */
export function useFeed(source: FeedSource) {
  const [list, setList] = useState(newList<FeedRow>);
  const [feed] = useState(() => new FeedList(source, setList));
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
  // Before anything is painted: the page of last time may be at hand.
  useLayoutEffect(() => follow(), [userId]);

  return { feed, list, props: { ...listProps(list, feed), ...withoutStops } };
}

/**
 * Shows a work of the feed as large as the screen, and after it those that follow in the feed. One function
 * for good, so that the works aren't drawn again with the list.
 */
export function useViewer(feed: FeedList, search: { filter: 'follows' | 'discover'; type?: string; tags?: string }) {
  const [show] = useState(() => (item: WorksRecord) => {
    const works = feed.list.items.filter((row): row is WorksRow => !isItem(row));
    new Navigator().push('fullScreenWorks', { item, works, ...search });
  });
  return show;
}
