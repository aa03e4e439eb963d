import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { FlatList } from 'react-native';

import { type ListItem, rowKey } from './listRows';
import { Row } from './Row';
import type { RowListProps } from './RowList.types';

export function RowList<Item extends ListItem>(props: RowListProps<Item>) {
  const { ref, drawRow, header, footer, onFrameHeight, onViewableItemsChanged, ...settings } = props;
  const list = useRef<FlatList<Item>>(null);
  useImperativeHandle(ref, () => list.current!);
  return (
    <FlatList
      // A row of two columns reaches above itself, and Android would take it away while only that part is in sight.
      removeClippedSubviews={false}
      windowSize={3}
      {...settings}
      ref={list}
      keyExtractor={rowKey}
      renderItem={({ item, index }) => <Row row={item} index={index} draw={drawRow} />}
      ListHeaderComponent={header}
      ListFooterComponent={footer}
      onLayout={({ nativeEvent }) => onFrameHeight(nativeEvent.layout.height)}
      onViewableItemsChanged={useLastingListener(onViewableItemsChanged)}
      // A row that was never near has no known place: the guess brings it near.
      onScrollToIndexFailed={({ index, averageItemLength }) =>
        list.current?.scrollToOffset({ offset: index * averageItemLength })
      }
    />
  );
}

/** A list takes one listener for its whole life; this one passes on to the newest. */
function useLastingListener<Args extends unknown[]>(listener?: ((...args: Args) => void) | null) {
  const latest = useRef(listener);
  useEffect(() => void (latest.current = listener));
  const [lasting] = useState(() => listener && ((...args: Args) => latest.current?.(...args)));
  return lasting;
}
