import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useUserId } from '@/models/useRecords';

import type { ListItem } from './list/listRows';
import { ask, newList } from './pagedList';
import { type FetchPage, listProps, PagedLoader } from './PagedLoader';

/**
 * Loads the first page of a list when the component mounts, and again whenever `question` changes:
 *
 *     const { list, props } = usePagedList((page) => searchUsers({ page, keywords }), keywords);
 *     return <RefreshableView {...props} renderItem={…} />;
 *
 * If `question` is null, nothing is requested and the list is empty, for example for the people whom a guest follows.
 * When a signed-in user signs out or changes, all rows are removed. When a guest signs in, the loaded pages are loaded
 * again without changing the scroll position, because a guest's rows don't contain the user's likes and follows.
 * `keepsGuestRows` prevents this for lists whose pages contain different rows each time.
 */
export function usePagedList<Item extends ListItem>(
  fetchPage: FetchPage<Item>,
  question: string | null = '',
  { keepsGuestRows = false } = {},
) {
  // The first request is sent after the first render. The list already counts as loading then, and not as empty.
  const [list, setList] = useState(() => (question === null ? newList<Item>() : ask(newList<Item>(), 'load')));
  const [loader] = useState(() => new PagedLoader(fetchPage, setList));

  const userId = useUserId();
  const last = useRef<{ question: string | null; userId: number }>(null);
  const follow = useEffectEvent(() => {
    const before = last.current;
    last.current = { question, userId };
    const hasLeft = before !== null && before.userId > 0 && before.userId !== userId;
    if (hasLeft || question === null) loader.forget();
    if (question === null) return;
    if (hasLeft || before?.question !== question) void loader.load(fetchPage);
    else if (before.userId !== userId && !keepsGuestRows) void loader.readAgain();
  });
  useEffect(() => follow(), [question, userId]);

  return { list, loader, props: listProps(list, loader) };
}
