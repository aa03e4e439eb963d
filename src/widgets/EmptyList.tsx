import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { NoData } from '@/kit/NoData';
import { Reload } from '@/kit/Reload';
import { Colors } from '@/theme/Colors';

import type { PagedList } from './pagedList';

interface Props extends Pick<ComponentProps<typeof NoData>, 'text' | 'type' | 'style'> {
  list: Pick<PagedList<unknown>, 'failure' | 'request' | 'page'>;
  loader: { load(): Promise<void> };
}

/** In the place of a list without rows: they are on their way, nothing was found, or nobody knows, and a way to ask again. */
export function EmptyList({ list: { failure, request, page }, loader, ...words }: Props) {
  const reload = () => void loader.load();
  if (failure !== undefined) return <Reload onReload={reload} />;
  if (request || page === 0) return <LoadingIndicator size="large" color={Colors.grey} style={styles.loading} />;
  return <NoData {...words} onReload={reload} />;
}

const styles = StyleSheet.create({ loading: { height: 250, paddingTop: 100, backgroundColor: 'transparent' } });
