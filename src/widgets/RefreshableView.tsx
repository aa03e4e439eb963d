import { type ReactElement, type Ref, useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useNetworkReturn } from '@/kit/useNetworkReturn';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

import { EndWatch } from './list/EndWatch';
import type { ListItem } from './list/listRows';
import { RowList } from './list/RowList';
import type { ListSettings, RowListHandle } from './list/RowList.types';
import { isWaterfallRow, useWaterfallRows, WaterfallColumns, type WaterfallRow } from './list/waterfall';
import { type IndicatorPlace, PullFrame } from './refresh/PullFrame';
import { useRefreshMotion } from './refresh/RefreshMotion';

export interface RefreshableViewHandle extends RowListHandle {
  scrollTo(place: { y?: number; animated?: boolean }): void;
  /** Returns the total height of the rows, in points. */
  getHeight(): number;
}

interface Props<Item> extends ListSettings, IndicatorPlace {
  ref?: Ref<RefreshableViewHandle>;
  data: Item[];
  /**
   * All rows re-render when this function changes. `index` is the index of the row. In a two-column list, all items of
   * a row have the same index.
   */
  renderItem: (row: { item: Item; index: number }) => ReactElement | null;
  ListHeaderComponent?: () => ReactElement | null;
  style?: StyleProp<ViewStyle>;
  /** Whether to show the scroll bar, which is hidden by default. */
  showsVerticalScrollIndicator?: boolean;

  /**
   * Called when the user pulls the list beyond its top and releases it. Without this callback, the list can't be
   * pulled.
   */
  onRefresh?: () => void;
  isRefreshing?: boolean;

  /** Called near the end of the list, if `allowInfinite` is true and no page is loading. */
  onInfinite?: () => void;
  isInfiniting?: boolean;
  allowInfinite?: boolean;
  /**
   * Must be set if the last page failed to load. The end of the list then shows an error, and a tap on the error calls
   * this callback.
   */
  onRetry?: () => void;
  /** The minimum time between two calls of `onInfinite`, in milliseconds. */
  endReachedInterval?: number;
  /** The distance from the end of the list at which `onInfinite` is called, in points. */
  endReachedDistance?: number;
  footerHeight?: number;

  /** Shows the items in two columns if `numColumns` is more than 1. The items need a `height`. */
  enableGrid?: boolean;
  numColumns?: number;
}

/**
 * The scrolling list that the whole app uses. It refreshes when the user pulls it beyond its top, loads more rows near
 * its end, and only keeps the rows around the visible ones mounted. The rows belong to the screen, which loads them
 * with `usePagedList` or `PagedLoader`.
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
  onRetry,
  endReachedInterval = 2000,
  endReachedDistance = 200,
  footerHeight,
  enableGrid = false,
  numColumns = 1,
  showsVerticalScrollIndicator = false,
  onScroll,
  onContentSizeChange,
  ...settings
}: Props<Item>) {
  const list = useRef<RowListHandle>(null);
  const height = useRef(0);
  useImperativeHandle(
    ref,
    () => ({
      scrollTo: ({ y = 0, animated }) => list.current?.scrollToOffset({ offset: y, animated }),
      scrollToOffset: (place) => list.current?.scrollToOffset(place),
      scrollToEnd: (options) => list.current?.scrollToEnd(options),
      scrollToIndex: ({ index, animated }) =>
        index === 0
          ? list.current?.scrollToOffset({ offset: 0, animated })
          : list.current?.scrollToIndex({ index, animated }),
      getHeight: () => height.current,
    }),
    [],
  );

  const motion = useRefreshMotion(isRefreshing, onRefresh);
  const end = useEndWatch(
    allowInfinite && !isInfiniting ? onInfinite : undefined,
    endReachedInterval,
    endReachedDistance,
  );
  const rows = useWaterfallRows(data, enableGrid && numColumns > 1);
  const [rowHeight] = useState(() => (rows === data ? settings.rowHeight : averageHeight(data, rows.length)));

  const drawRow = useCallback(
    (row: Item | WaterfallRow<Item>, index: number) =>
      isWaterfallRow(row) ? (
        <WaterfallColumns row={row} renderItem={(item) => renderItem({ item, index })} />
      ) : (
        renderItem({ item: row, index })
      ),
    [renderItem],
  );

  const view = (
    <RowList
      // Three rows of two columns fill a phone's screen. By default, phones would render ten rows before they show any.
      initialNumToRender={rows === data ? undefined : 3}
      {...settings}
      ref={list}
      style={onRefresh ? undefined : style}
      showsVerticalScrollIndicator={showsVerticalScrollIndicator}
      data={rows}
      rowHeight={rowHeight}
      drawRow={drawRow}
      header={ListHeaderComponent && <Header draw={ListHeaderComponent} />}
      footer={<ListFooter height={footerHeight} isOpen={allowInfinite} isLoading={isInfiniting} onRetry={onRetry} />}
      onFrameHeight={(frame) => end.follow({ frame })}
      onWhole={(isWhole) => end.follow({ isWhole })}
      onContentSizeChange={(width, content) => {
        height.current = content;
        end.follow({ content });
        // If a list becomes shorter while another screen covers it, Android doesn't correct its scroll position, which
        // can then be beyond the last row (see `ReactScrollView.onLayoutChange`).
        const last = Math.max(0, content - end.place.frame);
        if (Screen.isAndroid && end.place.offset > last)
          list.current?.scrollToOffset({ offset: last, animated: false });
        onContentSizeChange?.(width, content);
      }}
      onScroll={(event) => {
        const { contentOffset, contentSize, layoutMeasurement } = event.nativeEvent;
        motion.follow(contentOffset.y);
        end.follow({ offset: contentOffset.y, content: contentSize.height, frame: layoutMeasurement.height });
        onScroll?.(event);
      }}
      onScrollEndDrag={motion.release}
    />
  );
  if (!onRefresh) return view;
  return (
    <PullFrame motion={motion} style={style} {...{ containerOffsetY, refreshingOffset, refreshingPosition }}>
      {view}
    </PullFrame>
  );
}

/** Returns the average height of the rows of a two-column list, in points. */
function averageHeight(items: ListItem[], rows: number): number | undefined {
  const height = items.reduce((sum, item) => sum + (item.height ?? 0), 0) / 2;
  return height / rows || undefined;
}

/**
 * Gives the list header a constant component type. Screens pass a new function in each render, and React would remount
 * the header each time.
 */
function Header({ draw }: { draw: () => ReactElement | null }) {
  return draw();
}

function useEndWatch(onEnd: (() => void) | undefined, interval: number, near: number): EndWatch {
  const [watch] = useState(() => new EndWatch());
  useEffect(() => watch.set(onEnd, interval, near));
  useEffect(() => watch.stop, [watch]);
  return watch;
}

interface FooterProps {
  height?: number;
  /** Whether there may be further pages to load. */
  isOpen: boolean;
  isLoading: boolean;
  onRetry?: () => void;
}

function ListFooter({ height, isOpen, isLoading, onRetry }: FooterProps) {
  useNetworkReturn(() => onRetry?.());
  // The footer's height must not depend on the loading state: if the list became longer at its end, it would request
  // the next page again.
  return (
    <View
      style={{ width: isOpen ? Screen.width : undefined, height: height ?? (isOpen ? 30 : 0), alignItems: 'center' }}
    >
      {isOpen && isLoading && <ActivityIndicator size="small" color={Colors.grey} />}
      {onRetry && (
        <Touchable hitSlop={12} onPress={onRetry}>
          <Text style={styles.retry}>加载失败，点击重试</Text>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ retry: { fontSize: 13, lineHeight: 24, color: Colors.grey } });
