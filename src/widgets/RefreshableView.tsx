import { memo, type ReactElement, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { FlatList, type FlatListProps, type StyleProp, type ViewStyle } from 'react-native';

import { Screen } from '@/theme/Screen';

import { EndWatch } from './EndWatch';
import { ListFooter } from './ListFooter';
import { type ListItem, rowKey } from './listRows';
import { type IndicatorPlace, PullFrame } from './refresh/PullFrame';
import { useRefreshMotion } from './refresh/useRefreshMotion';
import { useWaterfallRows } from './useWaterfallRows';
import { isWaterfallRow, type WaterfallRow } from './waterfall';
import { WaterfallColumns } from './WaterfallColumns';

export interface RefreshableViewHandle {
  scrollTo(place: { y?: number; animated?: boolean }): void;
  scrollToOffset(place: { offset: number; animated?: boolean }): void;
  scrollToEnd(options?: { animated?: boolean }): void;
  scrollToIndex(place: { index: number; animated?: boolean }): void;
  /** The height of all rows. */
  getHeight(): number;
}

type ListProps = Pick<
  FlatListProps<unknown>,
  | 'bounces'
  | 'contentOffset'
  | 'initialNumToRender'
  | 'inverted'
  | 'onContentSizeChange'
  | 'onMomentumScrollBegin'
  | 'onMomentumScrollEnd'
  | 'onScroll'
  | 'onScrollBeginDrag'
  | 'onScrollEndDrag'
  | 'onViewableItemsChanged'
  | 'removeClippedSubviews'
  | 'scrollEnabled'
  | 'scrollEventThrottle'
  | 'showsVerticalScrollIndicator'
  | 'stickyHeaderIndices'
  | 'windowSize'
>;

interface Props<Item> extends ListProps, IndicatorPlace {
  ref?: Ref<RefreshableViewHandle>;
  data: Item[];
  renderItem: (row: { item: Item; index: number }) => ReactElement | null;
  ListHeaderComponent?: () => ReactElement | null;
  style?: StyleProp<ViewStyle>;

  /** Pulling the list past its top and letting go calls it. Without it the list can't be pulled. */
  onRefresh?: () => void;
  isRefreshing?: boolean;

  /** Called near the end while `allowInfinite` is set and no further page is under way. */
  onInfinite?: () => void;
  isInfiniting?: boolean;
  allowInfinite?: boolean;
  /** The least time between two calls, in milliseconds. */
  endReachedInterval?: number;
  footerHeight?: number;

  /** With more than one column: two of them, filled by the items' `height`. */
  enableGrid?: boolean;
  numColumns?: number;
}

/**
 * The app's scrolling list: it refreshes when pulled past its top, loads more near its end, and keeps
 * only the rows round the visible ones alive. The screen owns the rows; `usePagedList` and
 * `PagedLoader` load them.
 */
export function RefreshableView<Item extends ListItem>({
  ref,
  data,
  renderItem,
  ListHeaderComponent,
  style,
  onRefresh,
  isRefreshing = false,
  containerOffsetY,
  refreshingOffset,
  refreshingPosition,
  onInfinite,
  isInfiniting = false,
  allowInfinite = false,
  endReachedInterval = 2000,
  footerHeight,
  enableGrid = false,
  numColumns = 1,
  onScroll,
  onScrollEndDrag,
  onContentSizeChange,
  onViewableItemsChanged,
  ...listProps
}: Props<Item>) {
  const list = useRef<FlatList<Item | WaterfallRow<Item>>>(null);
  const height = useRef(0);
  useImperativeHandle(
    ref,
    () => ({
      scrollTo: ({ y = 0, animated }) => list.current?.scrollToOffset({ offset: y, animated }),
      scrollToOffset: (place) => list.current?.scrollToOffset(place),
      scrollToEnd: (options) => list.current?.scrollToEnd(options),
      scrollToIndex: (place) =>
        place.index === 0
          ? list.current?.scrollToOffset({ offset: 0, animated: place.animated })
          : list.current?.scrollToIndex(place),
      getHeight: () => height.current,
    }),
    [],
  );

  const motion = useRefreshMotion(isRefreshing, onRefresh);
  const end = useEndWatch(allowInfinite && !isInfiniting ? onInfinite : undefined, endReachedInterval);
  const reportViews = useLastingListener(onViewableItemsChanged);
  const rows = useWaterfallRows(data, enableGrid && numColumns > 1);

  // New with every drawing of the screen, so that its rows are drawn with it; and only then, however far
  // the list is scrolled.
  const draw = (row: Item | WaterfallRow<Item>, index: number) =>
    isWaterfallRow(row) ? (
      <WaterfallColumns row={row} renderItem={(item) => renderItem({ item, index: data.indexOf(item) })} />
    ) : (
      renderItem({ item: row, index })
    );

  const view = (
    <FlatList
      removeClippedSubviews={Screen.isAndroid}
      windowSize={3}
      {...listProps}
      ref={list}
      style={onRefresh ? undefined : style}
      data={rows}
      keyExtractor={rowKey}
      renderItem={({ item, index }) => <Row row={item} index={index} draw={draw as DrawRow} />}
      ListHeaderComponent={ListHeaderComponent && <Header draw={ListHeaderComponent} />}
      ListFooterComponent={<ListFooter height={footerHeight} isOpen={allowInfinite} isLoading={isInfiniting} />}
      showsVerticalScrollIndicator={listProps.showsVerticalScrollIndicator === true}
      onViewableItemsChanged={reportViews}
      onLayout={({ nativeEvent }) => end.follow({ frame: nativeEvent.layout.height })}
      onContentSizeChange={(width, newHeight) => {
        height.current = newHeight;
        end.follow({ content: newHeight });
        onContentSizeChange?.(width, newHeight);
      }}
      onScroll={(event) => {
        const { contentOffset, contentSize, layoutMeasurement } = event.nativeEvent;
        motion.follow(contentOffset.y);
        end.follow({ offset: contentOffset.y, content: contentSize.height, frame: layoutMeasurement.height });
        onScroll?.(event);
      }}
      onScrollEndDrag={(event) => {
        onScrollEndDrag?.(event);
        motion.release();
      }}
    />
  );
  if (!onRefresh) return view;
  return (
    <PullFrame motion={motion} style={style} {...{ containerOffsetY, refreshingOffset, refreshingPosition }}>
      {view}
    </PullFrame>
  );
}

type DrawRow = (row: unknown, index: number) => ReactElement | null;

const Row = memo(function Row({ row, index, draw }: { row: unknown; index: number; draw: DrawRow }) {
  return draw(row, index);
});

/** A component of one name, so that the header isn't made anew when its screen draws it with a new function. */
function Header({ draw }: { draw: () => ReactElement | null }) {
  return draw();
}

function useEndWatch(onEnd: (() => void) | undefined, interval: number): EndWatch {
  const [watch] = useState(() => new EndWatch());
  useEffect(() => watch.set(onEnd, interval));
  useEffect(() => watch.stop, [watch]);
  return watch;
}

/** A list takes one listener for its whole life; this one passes on to the newest. */
function useLastingListener<Args extends unknown[]>(listener?: ((...args: Args) => void) | null) {
  const latest = useRef(listener);
  useEffect(() => void (latest.current = listener));
  const [lasting] = useState(() => listener && ((...args: Args) => latest.current?.(...args)));
  return lasting;
}
