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

/**
 * Shown in place of a list without rows: a spinner while the list loads, a notice if it is empty, or a button to retry
 * if it failed to load.
 */
export function EmptyList({ list: { failure, request, page }, loader, ...words }: Props) {
  const reload = () => void loader.load();
  if (failure !== undefined) return <Reload onReload={reload} />;
  if (request || page === 0) return <LoadingIndicator size="large" color={Colors.grey} style={styles.loading} />;
  return <NoData {...words} onReload={reload} />;
}

const styles = StyleSheet.create({ loading: { height: 250, paddingTop: 100, backgroundColor: 'transparent' } });
