import { memo, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { Works } from '@/models/Works';
import { elapsed } from '@/platform/clock';
import { Theme } from '@/theme/Theme';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';

import { hot } from '../recommend/categories';
import { FeedRowView } from '../rows/FeedRowView';
import type { FeedRow } from './feedRows';
import { askFlow } from './informationFlow';
import { feedName } from './keptPages';
import { promote } from './promotion';
import { ScrollWatch } from './ScrollWatch';
import { useFeed, useViewer } from './useFeed';

interface Props {
  /** Of a category of the home feed, or a tag that people write. */
  name?: string;
  /** "search": on the page of a tag. */
  mode?: 'search';
  /** How the service looks for the works, when it isn't as usual. */
  type?: string;
  isFocused?: boolean;
  /** For a bar over the beginning of the list: it may go while the user reads on, and has to come back. */
  onTurn?: (direction: 'up' | 'down') => void;
  /** A tap on the place where works should be. */
  onReload?: () => void;
}

/** A feed is loaded while the one beside it is read. When it is first seen after so many milliseconds, it is loaded again. */
const FRESH = 30_000;

/** The works of a category or a tag, in two columns. */
export const WorksFeed = memo(function WorksFeed(props: Props) {
  const { name = hot.name, mode, type, isFocused = true, onTurn, onReload } = props;
  const isSearch = mode === 'search';
  const isIndex = !isSearch && name === hot.name;
  const search = { type: type ?? (isSearch ? 'tags' : 'system'), tags: name.replaceAll('#', '') };
  const {
    feed,
    list,
    props: listProps,
  } = useFeed({
    name: feedName(name, mode),
    askPage: (page, seen) => Works.search({ ...search, page, ignoreIds: seen }),
    isNewestFirst: name === '最新',
    askFlow: isIndex ? askFlow : undefined,
    onPromotion: promote,
  });

  const view = useRef<RefreshableViewHandle>(null);
  const [scrolling] = useState(() => new ScrollWatch());
  useDeletedWorks(feed.remove);
  useAppEvent('discover-go-top', () => {
    if (!isFocused) return;
    view.current?.scrollToOffset({ offset: 0, animated: false });
    void feed.refresh();
  });

  const [loadedAt] = useState(elapsed);
  const wasSeen = useRef(false);
  const showFresh = useEffectEvent(() => {
    if (!wasSeen.current && elapsed() - loadedAt > FRESH) void feed.load();
    wasSeen.current = true;
  });
  useEffect(() => {
    if (isFocused) showFresh();
  }, [isFocused]);

  const showDetail = useViewer(feed, { ...search, filter: 'discover' });
  const drawRow = useCallback(
    ({ item }: { item: FeedRow }) => <FeedRowView row={item} showDetail={showDetail} />,
    [showDetail],
  );

  if (list.items.length === 0) {
    const reload = () => {
      void feed.load();
      onReload?.();
    };
    if (list.failure !== undefined) return <Reload onReload={reload} />;
    if (list.request || list.page === 0) return <LoadingIndicator size="large" color="#bbb" />;
    return <Empty onPress={reload} />;
  }
  return (
    <RefreshableView
      {...listProps}
      ref={view}
      enableGrid
      numColumns={2}
      renderItem={drawRow}
      ListHeaderComponent={onTurn && BarRoom}
      containerOffsetY={onTurn ? 36 : 0}
      footerHeight={40}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        const { turn, isHurried } = scrolling.follow(nativeEvent.contentOffset.y);
        if (turn) onTurn?.(turn);
        if (isHurried) EventEmitter.emit('show-double-go-top-tip');
      }}
    />
  );
});

/** The bar of categories lies over the list's beginning. */
function BarRoom() {
  return <View style={styles.bar} />;
}

function Empty({ onPress }: { onPress: () => void }) {
  return (
    <Touchable style={styles.empty} onPress={onPress}>
      <Text style={styles.text}>该类别暂时没有内容</Text>
      <Text style={styles.hint}>点击刷新</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { height: 40 },
  empty: { flex: 1, alignItems: 'center', paddingTop: 140, backgroundColor: Theme.background },
  text: { fontSize: 16, color: Theme.common.fontColor },
  hint: { marginTop: 20, fontSize: 12, color: Theme.common.fontColorLight },
});
