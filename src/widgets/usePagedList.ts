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
 * signed-in person leaves, so does all that was loaded for them.
 */
export function usePagedList<Item extends ListItem>(fetchPage: FetchPage<Item>, question: string | null = '') {
  const [list, setList] = useState(newList<Item>);
  const [loader] = useState(() => new PagedLoader(fetchPage, setList));

  const userId = useUserId();
  const last = useRef<{ question: string | null; userId: number }>(null);
  const follow = useEffectEvent(() => {
    const before = last.current;
    last.current = { question, userId };
    const hasLeft = before !== null && before.userId > 0 && before.userId !== userId;
    if (hasLeft || question === null) loader.forget();
    if (question !== null && (hasLeft || before?.question !== question)) void loader.load(fetchPage);
  });
  useEffect(() => follow(), [question, userId]);

  return { list, loader, props: listProps(list, loader) };
}
