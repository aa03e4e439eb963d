import type { ReactElement, Ref } from 'react';
import { StyleSheet } from 'react-native';

import { Loading } from '@/kit/Loading';
import { NoData } from '@/kit/NoData';
import { Reload } from '@/kit/Reload';
import type { ListItem } from '@/widgets/list/listRows';
import type { PagedList } from '@/widgets/pagedList';
import { listProps, type PagedLoader } from '@/widgets/PagedLoader';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';

export interface RemarkListProps {
  ref?: Ref<RefreshableViewHandle>;
  /** What is around the list scrolls it, and loads more at its end. */
  isEmbedded?: boolean;
  /** Told the height of all rows. */
  onHeight?: (height: number) => void;
}

interface Props<Item> extends RemarkListProps {
  list: PagedList<Item>;
  loader: PagedLoader<Item & ListItem>;
  /** When there is nothing. */
  emptyText: string;
  renderItem: (item: Item) => ReactElement;
}

/** What comments and likes have in common: a list that stands inside a page, in a sheet, or alone. */
export function RemarkList<Item extends ListItem>({
  ref,
  list,
  loader,
  isEmbedded,
  onHeight,
  emptyText,
  renderItem,
}: Props<Item>) {
  if (list.items.length === 0) {
    const reload = () => void loader.load();
    if (list.request || list.page === 0) {
      return list.failure ? <Reload style={styles.failed} onReload={reload} /> : <Loading />;
    }
    return <NoData type="text" text={emptyText} onReload={reload} />;
  }
  const { onRefresh, onInfinite, ...props } = listProps(list, loader);
  return (
    <RefreshableView
      {...props}
      ref={ref}
      {...(isEmbedded ? { scrollEnabled: false } : { onRefresh, onInfinite })}
      footerHeight={FOOT}
      onContentSizeChange={(_width, height) => onHeight?.(height)}
      renderItem={({ item }) => renderItem(item)}
    />
  );
}

/** The bar for comments doesn't lie on the last row. */
const FOOT = 100;

const styles = StyleSheet.create({
  failed: { flex: undefined, height: 300, backgroundColor: 'transparent' },
});
