import { useEffect } from 'react';

import type { ListItem } from '@/widgets/list/listRows';
import type { FetchPage } from '@/widgets/PagedLoader';
import { usePagedList } from '@/widgets/usePagedList';

export interface ResultsProps {
  keywords: string;
  /** Of the list in front: shows that it searches. */
  setLoading?: (isLoading: boolean) => void;
}

/** The results of one kind. What was found before stays until the new ones are there. */
export function useResults<Item extends ListItem>(fetchPage: FetchPage<Item>, { keywords, setLoading }: ResultsProps) {
  const results = usePagedList(fetchPage, keywords);
  const isSearching = results.list.request?.reason === 'load';
  useEffect(() => setLoading?.(isSearching), [setLoading, isSearching]);
  return {
    ...results,
    isFirst: results.list.page === 0 && results.list.items.length === 0 && results.list.failure === undefined,
  };
}
