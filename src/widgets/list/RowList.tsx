import { type RefObject, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { FlatList, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { type ListItem, rowKey } from './listRows';
import { Row } from './Row';
import type { RowListHandle, RowListProps } from './RowList.types';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** The list counts as scrolled to its first row if it is closer to the start than this, in points. */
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
      // A row of a two-column list can extend above its own bounds. Android would clip the row while only that part is
      // visible.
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
      // The position of a row that was never rendered is unknown. The list scrolls to an estimated position near the
      // row.
      onScrollToIndexFailed={({ index, averageItemLength }) =>
        list.current?.scrollToOffset({ offset: index * averageItemLength })
      }
    />
  );
}

/**
 * Controls the scroll position when new rows are added before the first one, as in a chat. If the user has scrolled
 * away from the first row, the visible rows stay in place. Otherwise the list scrolls to the new rows. Phones only
 * provide the former: their own option for scrolling to the first row stops halfway when another row arrives.
 */
function useLine<Item extends ListItem>(list: RefObject<FlatList<Item> | null>, props: RowListProps<Item>) {
  const isAtFirst = useRef(true);
  /**
   * Whether the user is scrolling the list, by touch or with the momentum of a swipe. The list also scrolls by itself,
   * to keep the visible rows in place.
   */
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
      // Must be undefined for an empty list. Otherwise the footer would stay in place when the first rows are added,
      // and the rows would be out of sight.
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

/** Calls `onDrawn` with the key of the row after the row has been rendered. */
function Drawn({ row, onDrawn }: { row: string; onDrawn: (row: string) => void }) {
  useEffect(() => onDrawn(row), [row, onDrawn]);
  return null;
}

/**
 * `FlatList` doesn't allow `onViewableItemsChanged` to change. Returns a function that never changes and calls the
 * latest listener.
 */
function useLastingListener<Args extends unknown[]>(listener?: ((...args: Args) => void) | null) {
  const latest = useRef(listener);
  useEffect(() => void (latest.current = listener));
  const [lasting] = useState(() => listener && ((...args: Args) => latest.current?.(...args)));
  return lasting;
}
