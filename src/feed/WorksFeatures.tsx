/*
 * Pages through the works with one system tag and shows them as cards under a picture. Scroll
 * positions go two ways: into an animated value that drives the rising title, and out as an event
 * for the cards. While there are no works, the same picture stands above a placeholder. The
 * navigation bar is hidden, so the title row supplies the back and share buttons.
 */
import dayjs from 'dayjs';
import { useRef, useState } from 'react';
import { Animated, Image, StyleSheet } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useFocus, useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { Works } from '@/models/Works';
import { serviceTime } from '@/platform/clock';
import { deployment } from '@/platform/deployment';
import { RetriedImage } from '@/platform/RetriedImage';
import { Screen } from '@/theme/Screen';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { RisingTitle } from '@/widgets/RisingTitle';
import { Share } from '@/widgets/Share';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { usePagedList } from '@/widgets/usePagedList';
import { WorksCard } from '@/works/card/WorksCard';
import header from '~assets/images/feature_background.png';
import shareIcon from '~assets/images/share2.png';

import { tellSeen } from './list/tellSeen';

interface Props {
  /** The URL of a header picture that replaces the built-in one. */
  backgroundImage?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksFeatures: Props;
  }
}

/**
 * Used in the search and in the names of the events, so the three places that build such a name
 * stay in step.
 */
const tag = '精选';

/**
 * The featured works of the week, below a header picture whose title moves into the navigation bar during scrolling.
 */
export default function WorksFeatures({ backgroundImage }: Props) {
  const navigator = useNavigator();
  const { list, loader, props } = usePagedList(async (page) => {
    const { works } = await Works.search({ tags: tag, type: 'system', page });
    // The rows carry only ids, so the cards get nothing else about a work from this list.
    return works.map(({ id }) => ({ id }));
  });
  useDeletedWorks(loader.remove);
  // Does nothing when called; it only hands back a clean-up function that tells the cards to stop
  // their videos.
  useFocus(() => () => EventEmitter.emit(`works-list-scroll-search-${tag}`, 'stop-video'));

  const share = useRef<Share>(null);
  // Created once and kept in state. A new value on each render would lose the scroll position that
  // the title follows.
  const [offset] = useState(() => new Animated.Value(0));
  // Computed once, so the dates don't change while the page stays open, even past midnight.
  const [range] = useState(() => weekRange(new Date(serviceTime())));
  const [parent] = useState(() => ({ onRefresh: () => void loader.readAgain() }));
  const picture = (
    <RetriedImage
      source={backgroundImage ? { uri: backgroundImage } : header}
      style={styles.picture}
      resizeMode="cover"
    />
  );
  return (
    <BasePage navBarHidden statusBarStyle="default">
      {list.items.length > 0 ? (
        <RefreshableView
          {...props}
          ListHeaderComponent={() => picture}
          renderItem={({ item }) => (
            <WorksCard
              item={item}
              filter="search"
              featureMode
              systemTag={{ name: tag }}
              parent={parent}
              _parent={parent}
            />
          )}
          onViewableItemsChanged={({ changed }) => tellSeen(changed, `search:${tag}`)}
          scrollEventThrottle={16}
          onScroll={({ nativeEvent }) => {
            const { y } = nativeEvent.contentOffset;
            offset.setValue(y);
            // The same event carries either a number, the scroll position, or the string
            // 'stop-video'.
            EventEmitter.emit(`works-list-scroll-search-${tag}`, y);
          }}
        />
      ) : (
        <>
          {picture}
          <EmptyList list={list} loader={loader} type="text" text="没有搜索到相关内容" />
        </>
      )}
      <RisingTitle title="每周精选" subtitle={range} offset={offset} onBack={() => navigator.pop()}>
        <Touchable style={styles.button} aria-label="分享" onPress={() => share.current?.toggleShare(page(), heading)}>
          <Image source={shareIcon} style={styles.share} />
        </Touchable>
      </RisingTitle>
      <Share ref={share} />
    </BasePage>
  );
}

const heading = { title: '分享每周精选给好友' };
/**
 * A function, so the address of the site is read when the user shares and not when the module
 * loads.
 */
const page = () => ({
  type: 'news' as const,
  title: 'Quillet每周精选',
  description: '精选有趣好看的作品',
  url: `${deployment.get('worksSite')}/features`,
});

/** Returns the dates from Monday to Sunday, such as "6月1日-6月7日". On Sundays they are those of the coming week. */
export function weekRange(today: Date): string {
  // Relies on weeks that start on Sunday, the default of dayjs. For Wednesday, June 3, 2026, the
  // week starts on May 31, which gives June 1 to 7. Sunday, June 7, starts a week itself, which
  // gives June 8 to 14. In a locale whose weeks start on Monday, the added day would lead to
  // Tuesday.
  const monday = dayjs(today).startOf('week').add(1, 'day');
  return [monday, monday.add(6, 'day')].map((day) => day.format('M月D日')).join('-');
}

/**
 * The picture reaches up behind the hidden navigation bar, hence the height of the bar plus 100.
 */
const styles = StyleSheet.create({
  picture: { width: Screen.width, height: Screen.navBarHeight + 100, marginBottom: 8 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  share: { width: 18, height: 22 },
});
