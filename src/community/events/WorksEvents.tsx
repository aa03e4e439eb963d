import { useCallback, useEffect, useRef, useState } from 'react';
import { Animated, Image, StyleSheet, View } from 'react-native';

import type { TalkSubject } from '@/api/events';
import type { WorksRecord } from '@/api/works';
import { tellSeen } from '@/feed/list/tellSeen';
import { BasePage } from '@/kit/BasePage';
import { Loading } from '@/kit/Loading';
import { RisingPanel } from '@/kit/RisingPanel';
import { useClose, useFocus, useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { Works } from '@/models/Works';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { openFromOutside } from '@/services/navigation/outside';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { RisingTitle } from '@/widgets/RisingTitle';
import { Share } from '@/widgets/Share';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { usePagedList } from '@/widgets/usePagedList';
import { WorksCard } from '@/works/card/WorksCard';
import helpIcon from '~assets/images/btn_help.png';
import shareIcon from '~assets/images/share2.png';

import { OrderBar } from '../OrderBar';
import { isOver } from './daysLeft';
import { EventHead } from './EventHead';

interface Props {
  topicId: number | string;
  /** The name of the event, if the screen that opens the page knows it. */
  subject?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksEvents: Props;
  }
}

/** An event with the works that take part in it. */
export default function WorksEvents({ topicId, subject }: Props) {
  const close = useClose();
  useEffect(() => Tools.UMeng.Event('EventTopicInfo'), []);
  const { value: topic, hasFailed } = useLoad(() => ask(API.talkInfo, { id: Number(topicId) }), topicId);
  useEffect(() => {
    if (!hasFailed) return;
    Tools.toast('获取话题信息出了点问题，请重试', { position: 'center' });
    close();
  }, [hasFailed, close]);
  return (
    <BasePage navBarHidden statusBarStyle="default">
      {topic ? <EventPage key={topic.result.id} topic={topic.result} subject={subject} /> : <Loading />}
    </BasePage>
  );
}

const collection = '中华之美';

/** Loads the works of an event in one order. The first request is sent when `isShown` becomes true. */
function useEventWorks({ tops = '' }: TalkSubject, orderBy: 'heat' | 'worksId', isShown: boolean) {
  const works = usePagedList(
    async (page) => {
      const systemTags = tops.startsWith(collection) ? tops : '';
      const found = await Works.search({ tags: tops, type: 'tags', systemTags, orderBy, page, withComments: true });
      return found.works.map(({ id }) => ({ id }));
    },
    isShown ? '' : null,
  );
  useDeletedWorks(works.loader.remove);
  return works;
}

/** The shortest scroll movement that is taken into account, in points. */
const FAR = 10;

/**
 * Returns whether the user is scrolling down. The button over the works is hidden then, until the user scrolls back.
 */
function useReading() {
  const [isReading, setReading] = useState(false);
  const last = useRef(0);
  function follow(offset: number) {
    if (Math.abs(offset - last.current) < FAR) return;
    setReading(offset > last.current && offset > FAR);
    last.current = offset;
  }
  return { isReading, follow };
}

/** Sets the tags for works that the user creates from the page of an event. */
const setTags = (tags: string) => void (globalThis.defaultWorksPublishTags = tags);

function EventPage({ topic, subject = topic.talk_subject }: { topic: TalkSubject; subject?: string }) {
  const navigator = useNavigator();
  const { tops = '' } = topic;
  const [order, setOrder] = useState(0);
  const [hasLatest, setHasLatest] = useState(false);
  const lists = [useEventWorks(topic, 'heat', true), useEventWorks(topic, 'worksId', hasLatest)];
  const { list, loader, props } = lists[order];

  const filter = `topics-${topic.id}`;
  const scrollEvent = `works-list-scroll-${filter}-` as const;
  const scroll = useRef<RefreshableViewHandle>(null);
  const share = useRef<Share>(null);
  const [offset] = useState(() => new Animated.Value(0));
  /** The scroll offset at which the order tabs reach the navigation bar. Beyond it, they stay pinned below the bar. */
  const [top, setTop] = useState(Infinity);
  const [isPinned, setPinned] = useState(false);
  const { isReading, follow } = useReading();
  const [rankTurn, setRankTurn] = useState(0);
  const [parent] = useState(() => ({ onRefresh: () => void loader.readAgain() }));

  useFocus(() => () => EventEmitter.emit(scrollEvent, 'stop-video'));
  useEffect(() => () => setTags(''), []);
  // After taking part in the event, the user sees the new work at the top of the latest works.
  useAppEvent('publish-works', () => {
    // If the response arrives when the user has already returned to this page, the list doesn't move.
    if (navigator.navigator?.isFocused()) return void loader.readAgain();
    for (const { loader: each } of lists.slice(0, hasLatest ? 2 : 1)) void each.refresh();
    setHasLatest(true);
    setOrder(1);
    scroll.current?.scrollTo({ y: top, animated: false });
  });

  function choose(to: number) {
    if (to === order) return void loader.refresh();
    setOrder(to);
    if (to === 1) setHasLatest(true);
    if (isPinned) scroll.current?.scrollTo({ y: top, animated: false });
  }
  function takePart() {
    Tools.UMeng.Event('EventAttend');
    setTags(tops);
    navigator.push('createWorks');
  }
  function showRules() {
    Tools.UMeng.Event('EventIntro');
    openFromOutside('webview', { url: topic.explain_url, hideNavBar: false });
  }
  const shareEvent = () =>
    share.current?.toggleShare(
      { type: 'news', title: topic.talk_subject, description: topic.share_describe ?? '', url: topic.share_url },
      { title: `分享${topic.talk_subject}给好友` },
    );
  const showDetail = useCallback(
    (item: WorksRecord) =>
      navigator.push('fullScreenWorks', {
        item,
        type: 'tags',
        tags: tops,
        systemTags: tops.startsWith(collection) ? tops : '',
        subject: `#${tops}`,
      }),
    [navigator, tops],
  );

  const isCollection = tops.startsWith(collection);
  const canTakePart = /\.(jpg|png)/.test(topic.partake_img ?? '') && !isOver(topic);
  const orders = <OrderBar order={order} onChoose={choose} />;
  return (
    <>
      <RefreshableView
        {...props}
        // While the first works are loading, the indicator is below the order tabs instead of at the end of the list.
        isInfiniting={props.isInfiniting && list.items.length > 0}
        ref={scroll}
        style={styles.list}
        onRefresh={() => {
          setRankTurn(rankTurn + 1);
          void loader.refresh();
        }}
        ListHeaderComponent={() => (
          <>
            <EventHead
              topic={topic}
              subject={subject}
              rankTurn={rankTurn}
              onHeight={(height) => setTop(height - Screen.navBarHeight)}
            />
            {orders}
            {list.items.length === 0 && (
              // The area below the tabs is at least as high as the screen. A shorter page would jump to its top before
              // the works have arrived.
              <View style={styles.empty}>
                <EmptyList list={list} loader={loader} type="text" text="还没有作品，来做第一个吧" />
              </View>
            )}
          </>
        )}
        footerHeight={canTakePart ? 110 : 40}
        renderItem={({ item }) => (
          <WorksCard item={item} filter={filter} featureMode parent={parent} _parent={parent} showDetail={showDetail} />
        )}
        onViewableItemsChanged={({ changed }) => tellSeen(changed, `${filter}:`)}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          const { y } = nativeEvent.contentOffset;
          offset.setValue(y);
          setPinned(y > top);
          follow(y);
          EventEmitter.emit(scrollEvent, y);
        }}
      />
      {isPinned && <OrderBar order={order} onChoose={choose} isPinned />}
      <RisingTitle
        title={topic.talk_subject}
        subtitle={topic.small_title}
        comesWithBar={!topic.title}
        offset={offset}
        onBack={() => navigator.pop()}
      >
        {topic.explain_url ? (
          <Touchable style={styles.button} aria-label="活动规则" onPress={showRules}>
            <Image source={helpIcon} style={styles.help} />
          </Touchable>
        ) : null}
        <Touchable style={styles.button} aria-label="分享" onPress={shareEvent}>
          <Image source={shareIcon} style={styles.share} />
        </Touchable>
      </RisingTitle>
      {canTakePart && (
        <RisingPanel isOpen={!isReading} style={[styles.takePart, isCollection ? styles.round : styles.wide]}>
          <Touchable aria-label="我要参加" style={styles.takePartPicture} onPress={takePart}>
            <RetriedImage source={{ uri: topic.partake_img }} style={styles.takePartPicture} resizeMode="contain" />
          </Touchable>
        </RisingPanel>
      )}
      <Share ref={share} />
    </>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  empty: { minHeight: Screen.bodyHeight },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  help: { width: 23, height: 23 },
  share: { width: 18, height: 22 },
  takePart: { position: 'absolute', bottom: 40 },
  takePartPicture: { width: '100%', height: '100%' },
  wide: { left: (Screen.width - 218) / 2, width: 218, height: 55 },
  round: { right: 15, width: 87, height: 80 },
});
