import { type RefObject, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { FlatList, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { type ListItem, rowKey } from './listRows';
import { Row } from './Row';
import type { RowListHandle, RowListProps } from './RowList.types';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Who is so near to the first row is at it. */
const NEAR = 20;

export function RowList<Item extends ListItem>(props: RowListProps<Item>) {
  const { ref, drawRow, header, footer, onFrameHeight, onWhole, onViewableItemsChanged, ...settings } = props;
  const list = useRef<FlatList<Item>>(null);
  const line = useLine(list, props);
  const end = settings.data.length - 1;
  const last = end < 0 ? '' : rowKey(settings.data[end], end);
  const [drawnLast, setDrawnLast] = useState('');
  const isWhole = end < 0 || drawnLast === last;
  const report = useEffectEvent(() => onWhole(isWhole));
  useEffect(() => report(), [isWhole]);
  const keepsLine = settings.inverted || settings.keepsLine;
  useImperativeHandle(ref, () => (keepsLine ? line.handle : list.current!));
  return (
    <FlatList
      // A row of two columns reaches above itself, and Android would take it away while only that part is in sight.
      removeClippedSubviews={false}
      windowSize={3}
      {...settings}
      {...(keepsLine && line.props)}
      ref={list}
      keyExtractor={rowKey}
      renderItem={({ item, index }) => (
        <>
          <Row row={item} index={index} draw={drawRow} />
          {index === end && <Drawn row={last} onDrawn={setDrawnLast} />}
        </>
      )}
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

/**
 * New rows come before the first one. Who has read on keeps their line, and who is at the first row sees the new ones. The
 * phone can do only the former: its own way to the first row ends halfway when the next one comes.
 */
function useLine<Item extends ListItem>(list: RefObject<FlatList<Item> | null>, props: RowListProps<Item>) {
  const isAtFirst = useRef(true);
  /** By a finger, or on after it. The list also moves by itself, to keep its line. */
  const isMoved = useRef(false);
  const handle: RowListHandle = {
    scrollToOffset(place) {
      isMoved.current = false;
      isAtFirst.current = place.offset < NEAR;
      list.current?.scrollToOffset(place);
    },
    scrollToEnd: (options) => list.current?.scrollToEnd(options),
    scrollToIndex: (place) => list.current?.scrollToIndex(place),
  };
  return {
    handle,
    props: {
      // The first rows would push an empty list's end away.
      maintainVisibleContentPosition: props.data.length > 0 ? { minIndexForVisible: 0 } : undefined,
      onScrollBeginDrag() {
        isMoved.current = true;
        props.onScrollBeginDrag?.();
      },
      onScrollEndDrag({ nativeEvent }: ScrollEvent) {
        isMoved.current = nativeEvent.velocity?.y !== 0;
        props.onScrollEndDrag();
      },
      onMomentumScrollEnd: () => void (isMoved.current = false),
      onScroll(event: ScrollEvent) {
        if (event.nativeEvent.contentOffset.y < NEAR) isAtFirst.current = true;
        else if (isMoved.current) isAtFirst.current = false;
        props.onScroll?.(event);
      },
      onContentSizeChange(width: number, height: number) {
        if (isAtFirst.current) list.current?.scrollToOffset({ offset: 0, animated: false });
        props.onContentSizeChange?.(width, height);
      },
    },
  };
}

/** Tells of a row when it is drawn. */
function Drawn({ row, onDrawn }: { row: string; onDrawn: (row: string) => void }) {
  useEffect(() => onDrawn(row), [row, onDrawn]);
  return null;
}

/** A list takes one listener for its whole life; this one passes on to the newest. */
function useLastingListener<Args extends unknown[]>(listener?: ((...args: Args) => void) | null) {
  const latest = useRef(listener);
  useEffect(() => void (latest.current = listener));
  const [lasting] = useState(() => listener && ((...args: Args) => latest.current?.(...args)));
  return lasting;
}
