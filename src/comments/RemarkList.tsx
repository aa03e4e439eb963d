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
  /** Whether the parent view scrolls the list and loads further pages. */
  isEmbedded?: boolean;
  /** Called with the height of the list's content, in points. */
  onHeight?: (height: number) => void;
}

interface Props<Item> extends RemarkListProps {
  list: PagedList<Item>;
  loader: PagedLoader<Item & ListItem>;
  /** The text that is shown if the list is empty. */
  emptyText: string;
  renderItem: (item: Item) => ReactElement;
}

/** A list of comments or likes. It can be part of a page, be in a sheet, or fill a whole screen. */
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

/** Space below the last row, in points, so that the comment bar doesn't cover the row. */
const FOOT = 100;

const styles = StyleSheet.create({
  failed: { flex: undefined, height: 300, backgroundColor: 'transparent' },
});
