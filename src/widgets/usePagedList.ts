import { useEffect, useEffectEvent, useState } from 'react';

import type { ListItem } from './list/listRows';
import { newList } from './pagedList';
import { type FetchPage, listProps, PagedLoader } from './PagedLoader';

/**
 * A list that loads its first page when the component appears, and anew whenever `question` changes:
 *
 *     const { list, props } = usePagedList((page) => searchUsers({ page, keywords }), keywords);
 *     return <RefreshableView {...props} renderItem={…} />;
 */
export function usePagedList<Item extends ListItem>(fetchPage: FetchPage<Item>, question = '') {
  const [list, setList] = useState(newList<Item>);
  const [loader] = useState(() => new PagedLoader(fetchPage, setList));
  const load = useEffectEvent(() => void loader.load(fetchPage));
  useEffect(() => load(), [question]);
  return { list, loader, props: listProps(list, loader) };
}
