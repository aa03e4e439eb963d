import type { ComponentProps } from 'react';

import { NoData } from '@/kit/NoData';
import { Reload } from '@/kit/Reload';

import type { PagedList } from './pagedList';

interface Props extends Pick<ComponentProps<typeof NoData>, 'text' | 'type' | 'style'> {
  list: Pick<PagedList<unknown>, 'failure'>;
  loader: { load(): Promise<void> };
}

/** In the place of a list without rows: nothing was found, or nobody knows, and a way to ask again. */
export function EmptyList({ list, loader, ...words }: Props) {
  const reload = () => void loader.load();
  return list.failure === undefined ? <NoData {...words} onReload={reload} /> : <Reload onReload={reload} />;
}
