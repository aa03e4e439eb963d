import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { LazyScreen } from '@/kit/LazyScreen';
import { useFocus, useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { useUserId } from '@/models/useRecords';
import { files } from '@/platform/files';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import search from '~assets/images/search.png';

import { CreateHint } from './CreateHint';
import { useGoTop } from './goTop';
import { NewMessagesBar } from './NewMessagesBar';
import { NftCheckEntry } from './NftCheckEntry';
import { DiscoverRecommend } from './recommend/DiscoverRecommend';
import { SegmentBar } from './SegmentBar';

const [follows, recommend, gallery] = [0, 1, 2];
const loadFollows = () => import('./follows/FollowsFeed');
const loadGallery = () => import('./gallery/GalleryPage');

/** The home tab: works by followed users, recommended works, and the gallery. */
export default function DiscoverIndex() {
  const navigator = useNavigator();
  const pager = useRef<PagerHandle>(null);
  const [segment, setSegment] = useState(recommend);
  const [isInFront, setInFront] = useState(true);
  const [hasNewWorks, showNewWorks] = useState(false);
  const { goTop, tip } = useGoTop();
  /** The id of the user who has just registered. */
  const [newcomer, setNewcomer] = useState<number>();
  const isNewcomer = useUserId() === newcomer;
  useAppEvent('user-login', (user) => setNewcomer(user === 'register' ? User.userid : undefined));
  useFocus(() => {
    setInFront(true);
    tidyUp();
    return () => setInFront(false);
  });
  // Newly registered users are shown people to follow, once the home tab has been in front for three seconds. The page
  // doesn't interrupt other screens, such as the publishing of a work.
  useEffect(() => {
    if (!isNewcomer || !isInFront) return;
    const pause = setTimeout(() => {
      setNewcomer(undefined);
      navigator.push('recommendUsers');
    }, 3000);
    return () => clearTimeout(pause);
  }, [navigator, isNewcomer, isInFront]);

  const isFocused = (index: number) => isInFront && index === segment;
  return (
    <BasePage navBarHidden statusBarStyle="default">
      <Touchable accessible={false} style={styles.bar} onDoublePress={goTop}>
        <View style={styles.side}>
          <NftCheckEntry />
        </View>
        <SegmentBar
          segment={segment}
          hasNewWorks={hasNewWorks}
          onChoose={(chosen) => {
            setSegment(chosen);
            pager.current?.turnTo(chosen, false);
          }}
        />
        <Touchable style={styles.side} aria-label="搜索" onPress={() => navigator.push('search')}>
          <Image source={search} style={styles.search} />
        </Touchable>
        {tip}
      </Touchable>
      <NewMessagesBar />
      <Pager ref={pager} style={styles.pages} startPage={recommend} neighbours={2} onPageChange={setSegment}>
        <LazyScreen
          load={loadFollows}
          isWanted={segment === follows}
          screenProps={{ isFocused: isFocused(follows), onNews: showNewWorks }}
        />
        <DiscoverRecommend isFocused={isFocused(recommend)} />
        <LazyScreen load={loadGallery} isWanted={segment === gallery} screenProps={{ isFocused: isFocused(gallery) }} />
      </Pager>
      {segment === recommend && <CreateHint />}
    </BasePage>
  );
}

/**
 * Runs each time the home tab gets the focus: updates the unread badges and deletes temporary files. Nothing here may
 * delay the feed.
 */
function tidyUp(): void {
  EventEmitter.emit('on-system-notification');
  removeSharedFiles();
  if (User.isLogin) void lookAtMoodWall();
}

/** Deletes temporary copies of pictures that the user has shared with other apps. */
function removeSharedFiles() {
  for (const path of shareTempFiles.splice(0)) {
    if (!/^(\/|file:\/\/)/.test(path)) continue;
    Tools.removeImageContentUri(path);
    files.remove(path.replace('file://', '')).catch(() => undefined);
  }
}

async function lookAtMoodWall() {
  const answer = await ask(API.moodWall.statistics).catch(() => undefined);
  if (answer) EventEmitter.emit('index-explore-notification', 'mood-wall', Boolean(answer.result?.not_read_count));
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    height: Screen.navBarHeight,
    paddingHorizontal: 10,
    backgroundColor: Theme.navBar.background,
    // By default, a double tap on the bar selects its text in browsers.
    userSelect: 'none',
  },
  side: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  search: { width: 20, height: 20 },
  pages: { flex: 1 },
});
