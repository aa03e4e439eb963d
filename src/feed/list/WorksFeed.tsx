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
import { FeedVisible } from '../rows/Banners';
import { FeedRowView } from '../rows/FeedRowView';
import type { FeedRow } from './feedRows';
import { askFlow } from './informationFlow';
import { feedName } from './keptPages';
import { ScrollWatch } from './ScrollWatch';
import { useFeed, useViewer } from './useFeed';

interface Props {
  /** The name of a category of the home feed, or a tag that users write. */
  name?: string;
  /** The kind of page that shows the feed: "search" for the page of a tag. */
  mode?: 'search';
  /** The `type` of the search request, if it differs from the default for `mode`. */
  type?: string;
  isFocused?: boolean;
  /**
   * Called when the scroll direction changes. A bar over the top of the list can be hidden on "down" and must be shown
   * again on "up".
   */
  onTurn?: (direction: 'up' | 'down') => void;
  /** Called when the user taps the message of an empty or failed feed, which also loads the feed again. */
  onReload?: () => void;
}

/**
 * How long a feed that was loaded in advance stays up to date, in milliseconds. A feed is loaded while the one beside
 * it is visible. If it becomes visible later than this, it is loaded again.
 */
const FRESH = 30_000;

/** The works of a category or a tag, in two columns. */
export const WorksFeed = memo((props: Props) => (
  <FeedVisible value={props.isFocused ?? true}>
    <Feed {...props} />
  </FeedVisible>
));

function Feed(props: Props) {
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
}

/** An empty header, as high as the category bar that covers the top of the list. */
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
