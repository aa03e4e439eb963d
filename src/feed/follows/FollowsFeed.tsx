/*
 * Shows the works of followed users and decides when the list may be loaded again without pulling
 * it away from a reading user. `useFeed` supplies the rows, `ScrollWatch` judges the scroll
 * positions, and `useFollowsNews` deals with newly published works. Events from elsewhere in the
 * app lead to a reload, at once or when the user is back at the top. The cards learn the scroll
 * position through an event, which falls silent once the feed loses its focus.
 */
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { Works } from '@/models/Works';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { WorksCard } from '@/works/card/WorksCard';
import noFollows from '~assets/images/no_follows.png';

import { isItem } from '../list/feedRows';
import { ScrollWatch } from '../list/ScrollWatch';
import { tellSeen } from '../list/tellSeen';
import { useFeed, useViewer } from '../list/useFeed';
import { hot } from '../recommend/categories';
import { FeedVisible } from '../rows/Banners';
import { InsertedRow } from '../rows/FeedRowView';
import { useFollowsNews } from './followsNews';
import { RecommendUserBar } from './RecommendUserBar';

/**
 * The name of the event that sends the scroll position to the cards of this list. They start and stop their videos
 * accordingly.
 */
const scrollEvent = `works-list-scroll-follows-${hot.name}` as const;

interface Props {
  isFocused: boolean;
  /** Called to show or hide the dot on the tab of the follows feed. */
  onNews?: (hasNews: boolean) => void;
}

/** The works of followed users, below a row of recommended people. */
export default function FollowsFeed({ isFocused, onNews }: Props) {
  const { feed, list, props } = useFeed({
    name: 'follows',
    isFollows: true,
    askPage: (page) => Works.getWorksList({ page, filter: 'follows' }),
  });
  const view = useRef<RefreshableViewHandle>(null);
  // Kept in state, because the same instance has to receive the positions in `follow` and answer
  // `isAtTop` later.
  const [scrolling] = useState(() => new ScrollWatch());
  // `isAtTop` is handed over detached from its object, so it has to work without being called on
  // `scrolling`.
  const news = useFollowsNews({ feed, list, isFocused, isAtTop: scrolling.isAtTop, onNews });
  useDeletedWorks(news.remove);

  /** Whether the list is loaded again as soon as the user scrolls back to the top. */
  const isOutdated = useRef(false);
  // Clears the mark first, so one outdated list causes one reload. With an empty list there is no
  // view to scroll, and only the refresh happens.
  const goTop = () => {
    isOutdated.current = false;
    view.current?.scrollToOffset({ offset: 0, animated: false });
    void feed.refresh();
  };
  // The response to a follow can arrive when the user has already returned to this list and scrolls through it.
  const renew = () => {
    // Only a visible, filled list that is scrolled down has to wait. A hidden one can jump to the
    // top unnoticed, and an empty one has no place to lose.
    if (isFocused && list.items.length > 0 && !scrolling.isAtTop()) isOutdated.current = true;
    else goTop();
  };
  // Unlike the two events below, this one concerns only the visible feed; a hidden feed keeps its
  // position.
  useAppEvent('discover-go-top', () => isFocused && goTop());
  useAppEvent('user-follow', renew);
  useAppEvent('user-unblocked', renew);
  const showDetail = useViewer(feed, { filter: 'follows' });
  // Also runs after the first render, so a feed that is mounted out of view sends 'stop-video'
  // right away.
  useEffect(() => {
    if (!isFocused) EventEmitter.emit(scrollEvent, 'stop-video');
  }, [isFocused]);

  // This comes after all hooks, because React needs the same hooks in each render. A running
  // request is checked before a failure, so a retry can show the indicator instead of the old
  // error. Once there are rows, neither replaces the list.
  if (list.items.length === 0) {
    if (list.request) return <LoadingIndicator size="large" color="#bbb" />;
    if (list.failure !== undefined) return <Reload onReload={() => void feed.load()} />;
    return <NoFollows isFocused={isFocused} onReload={() => void feed.load()} />;
  }
  // The props of `useFeed` come first, so the handlers given here win over any of the same name.
  return (
    <RefreshableView
      {...props}
      ref={view}
      onRefresh={() => {
        feed.refresh();
        news.calm();
      }}
      renderItem={({ item }) =>
        isItem(item) ? (
          <FeedVisible value={isFocused}>
            <InsertedRow row={item} listType="card" />
          </FeedVisible>
        ) : (
          <WorksCard item={item} filter="follows" systemTag={hot} showDetail={showDetail} />
        )
      }
      onViewableItemsChanged={({ changed }) => tellSeen(changed, `follows:${hot.name}`)}
      ListHeaderComponent={() => <RecommendUserBar filter="follows" isFocused={isFocused} />}
      footerHeight={40}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        const { y } = nativeEvent.contentOffset;
        // The list can glide on after the user has left it, and would start its videos again.
        if (isFocused) EventEmitter.emit(scrollEvent, y);
        const { isBack, isHurried } = scrolling.follow(y);
        // A waiting reload takes precedence over waiting news. Example: a follow at position 2000
        // sets the mark, position 1000 changes nothing, and reaching 0 calls `goTop`, which makes
        // one request.
        if (isBack && isOutdated.current) goTop();
        else if (isBack) news.showWaiting();
        if (isHurried) EventEmitter.emit('show-double-go-top-tip');
      }}
    />
  );
}

/**
 * Takes the place of the list when loading has ended without rows. Tapping the area loads again
 * for signed-in users and leads others to 'preLogin', which the hint at the bottom reflects. The
 * button inside opens the user search in both cases.
 */
function NoFollows({ isFocused, onReload }: { isFocused: boolean; onReload: () => void }) {
  const open = (route: 'preLogin' | 'userSearch') => new Navigator().push(route);
  return (
    <View style={styles.page}>
      <RecommendUserBar filter="follows" isFocused={isFocused} />
      <Touchable style={styles.empty} onPress={() => (User.isLogin ? onReload() : open('preLogin'))}>
        <Image source={noFollows} style={styles.icon} />
        <Text style={styles.text}>您还没有关注的人。关注感兴趣的人，可以在这里看到他们发布的内容。</Text>
        <Touchable style={styles.button} onPress={() => open('userSearch')}>
          <Text style={styles.buttonText}>发现感兴趣的人</Text>
        </Touchable>
        <Text style={styles.hint}>{User.isLogin ? '点击刷新' : '登录后可以关注他们'}</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 50 },
  icon: { width: 70, height: 70 },
  text: { marginTop: 10, fontSize: 14, lineHeight: 20, textAlign: 'center', color: Colors.grey },
  button: {
    width: 160,
    height: 40,
    marginTop: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 20,
    borderColor: Colors.goldenYellow,
  },
  buttonText: { fontSize: 14, color: Colors.goldenYellow },
  hint: { marginTop: 20, fontSize: 12, color: Colors.grey },
});
