import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useUserId } from '@/models/useRecords';

import type { ListItem } from './list/listRows';
import { newList } from './pagedList';
import { type FetchPage, listProps, PagedLoader } from './PagedLoader';

/**
 * A list that loads its first page when the component appears, and anew whenever `question` changes:
 *
 *     const { list, props } = usePagedList((page) => searchUsers({ page, keywords }), keywords);
 *     return <RefreshableView {...props} renderItem={…} />;
 *
 * With null there is nothing to ask, as for a visitor's own follows, and the list is empty. When the
 * signed-in person leaves, so does all that was loaded for them. When a guest signs in, the list is read again at its
 * place: it didn't say what that person likes and whom they follow. With `keepsGuestRows` it isn't, where the same page
 * would bring other rows.
 */
export function usePagedList<Item extends ListItem>(
  fetchPage: FetchPage<Item>,
  question: string | null = '',
  { keepsGuestRows = false } = {},
) {
  const [list, setList] = useState(newList<Item>);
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
