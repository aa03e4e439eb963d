import { useState } from 'react';

import type { WorksRecord } from '@/api/works';
import { Navigator } from '@/services/navigation/Navigator';
import type { WorksRow } from '@/works/card/WorksGridItem';

import type { FeedList } from './FeedList';
import { isItem } from './feedRows';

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
