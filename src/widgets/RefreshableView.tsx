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
  /** The height of all rows. */
  getHeight(): number;
}

interface Props<Item> extends ListSettings, IndicatorPlace {
  ref?: Ref<RefreshableViewHandle>;
  data: Item[];
  /** Rows are drawn again with each new function. `index` is the row's, also of an item in one of two columns. */
  renderItem: (row: { item: Item; index: number }) => ReactElement | null;
  ListHeaderComponent?: () => ReactElement | null;
  style?: StyleProp<ViewStyle>;
  /** The scroll bar is hidden when absent. */
  showsVerticalScrollIndicator?: boolean;

  /** Pulling the list past its top and letting go calls it. Without it the list can't be pulled. */
  onRefresh?: () => void;
  isRefreshing?: boolean;

  /** Called near the end while `allowInfinite` is set and no further page is under way. */
  onInfinite?: () => void;
  isInfiniting?: boolean;
  allowInfinite?: boolean;
  /** Given when the last page didn't come: the end of the list says so, and a tap there asks again. */
  onRetry?: () => void;
  /** The least time between two calls, in milliseconds. */
  endReachedInterval?: number;
  /** How far from the end it is called, in points. */
  endReachedDistance?: number;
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
  const [rowHeight] = useState(() => (rows === data ? undefined : averageHeight(data, rows.length)));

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
      // Three rows of two columns fill a phone, which otherwise draws ten before anything is seen.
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
        // Android leaves a list below another screen where it was, behind its last row (`ReactScrollView.onLayoutChange`).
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

/** Of the rows of two columns that hold the items. */
function averageHeight(items: ListItem[], rows: number): number | undefined {
  const height = items.reduce((sum, item) => sum + (item.height ?? 0), 0) / 2;
  return height / rows || undefined;
}

/** A component of one name, so that the header isn't made anew when its screen draws it with a new function. */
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
  /** Further pages may come. */
  isOpen: boolean;
  isLoading: boolean;
  onRetry?: () => void;
}

function ListFooter({ height, isOpen, isLoading, onRetry }: FooterProps) {
  useNetworkReturn(() => onRetry?.());
  // The same height always: a list that grew at its end would ask for the next page again.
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
