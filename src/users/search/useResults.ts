import { useEffect } from 'react';

import type { ListItem } from '@/widgets/list/listRows';
import type { FetchPage } from '@/widgets/PagedLoader';
import { usePagedList } from '@/widgets/usePagedList';

export interface ResultsProps {
  keywords: string;
  /** Shows or hides the loading indicator of the search screen. Only the visible tab receives this function. */
  setLoading?: (isLoading: boolean) => void;
}

/** Loads the search results of one tab. The previous results stay visible until the new ones have arrived. */
export function useResults<Item extends ListItem>(fetchPage: FetchPage<Item>, { keywords, setLoading }: ResultsProps) {
  const results = usePagedList(fetchPage, keywords);
  const isSearching = results.list.request?.reason === 'load';
  useEffect(() => {
    setLoading?.(isSearching);
    return () => setLoading?.(false);
  }, [setLoading, isSearching]);
  return {
    ...results,
    isFirst: results.list.page === 0 && results.list.items.length === 0 && results.list.failure === undefined,
  };
}
