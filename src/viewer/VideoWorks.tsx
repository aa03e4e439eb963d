import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { outOfReach } from '@/kit/outOfReach';
import { useBack, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLate } from '@/kit/useLate';
import { useWorks } from '@/models/useRecords';
import { textShadow } from '@/platform/textShadow';
import { ad, AdUnits } from '@/services/ads';
import { Constants } from '@/services/Constants';
import { Screen } from '@/theme/Screen';
import UserHome from '@/users/home/UserHome';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { usePagedList } from '@/widgets/usePagedList';

import { CommentSheet } from './CommentSheet';
import { DescriptionSheet } from './DescriptionSheet';
import { useFeedHint } from './FeedHint';
import { DeletedPage } from './PicturePage';
import { VerticalPages } from './VerticalPages';
import { VideoPage } from './VideoPage';
import { type ListParams, WorksSource } from './WorksSource';

interface Props extends ListParams {
  item: WorksRecord;
  /** The title beside the back button, visible with the first work. */
  subject?: string;
}

/** The next page of works is requested when the user is this close to the end. */
const NEAR = 5;
/** Milliseconds until a video counts as visible. Videos that the user scrolls past faster don't start. */
const GLANCE = 300;

/**
 * The ids of all videos that the video feeds have loaded since the app started. The next feed asks for other videos.
 */
const watched = new Set<number>();

/** If advertisements are enabled, inserts one after every fifth video. Its id is the negative id of that video. */
const withAds = (ids: number[]) =>
  Constants.adEnabled ? ids.flatMap((id, index) => (index % 5 === 4 ? [id, -id] : [id])) : ids;

interface Sheet {
  name: 'comments' | 'description';
  worksId: number;
}

/** The video feed: full-screen videos that the user scrolls vertically. */
export function VideoWorks({ item, subject, ...params }: Props) {
  const navigator = useNavigator();
  const [source] = useState(() => new WorksSource(item, params, 'video', watched));
  const { list, loader } = usePagedList(source.fetchPage, '', { keepsGuestRows: true });
  const [page, setPage] = useState(0);
  const [canSwipe, setCanSwipe] = useState(true);
  /** The pager between the feed and the page of the video's author. */
  const aside = useRef<PagerHandle>(null);
  const [isAside, setAside] = useState(false);
  /** The sheet that is open or was open last. It stays mounted after closing, so that its lists keep their state. */
  const [sheet, setSheet] = useState<Sheet>();
  const [isSheetOpen, setSheetOpen] = useState(false);
  useFeedHint();
  useBack(() => {
    setSheetOpen(false);
    return isSheetOpen;
  });

  const ids = withAds(list.page > 0 ? list.items.map(({ id }) => id) : [item.id]);
  useDeletedWorks(loader.remove, ids[page]);
  const shownId = useLate(ids[page], GLANCE);
  useEffect(() => {
    if (shownId) navigator.refresh({ shownId: Math.abs(shownId) });
  }, [navigator, shownId]);
  function turn(to: number) {
    setPage(to);
    if (to >= ids.length - NEAR) void loader.loadMore();
  }
  const open = (name: Sheet['name']) => (worksId: number) => {
    setSheet({ name, worksId });
    setSheetOpen(true);
  };
  const close = () => setSheetOpen(false);
  if (ids.length === 0) return <DeletedPage />;
  return (
    <BasePage navBarHidden statusBarStyle="default">
      <View style={styles.page}>
        <View style={styles.pager} {...outOfReach(isSheetOpen)}>
          <Pager
            ref={aside}
            canSwipe={canSwipe && ids[page] > 0}
            style={styles.pager}
            onPageChange={(to) => setAside(to === 1)}
          >
            <VerticalPages
              ids={ids}
              canSwipe={canSwipe}
              onPageChange={turn}
              draw={(id) =>
                id < 0 ? (
                  <FeedAdPage />
                ) : (
                  <VideoPage
                    worksId={id}
                    isShown={id === shownId && id === ids[page]}
                    currentLocation={params.currentLocation}
                    onAuthor={() => aside.current?.turnTo(1)}
                    onComments={open('comments')}
                    onDescription={open('description')}
                    onHold={(isHeld) => setCanSwipe(!isHeld)}
                  />
                )
              }
            />
            <AuthorPage worksId={ids[page]} isShown={isAside} />
          </Pager>
          <View style={styles.head}>
            <Touchable aria-label="返回" style={styles.back} onPress={() => navigator.pop()}>
              <Icons.Ionicons name="ios-arrow-back" size={30} color="#fff" />
            </Touchable>
            {page === 0 && !isAside && <Text style={styles.subject}>{subject}</Text>}
          </View>
        </View>
        {sheet?.name === 'comments' && (
          <CommentSheet key={sheet.worksId} worksId={sheet.worksId} isOpen={isSheetOpen} onClose={close} />
        )}
        {sheet?.name === 'description' && (
          <DescriptionSheet worksId={sheet.worksId} isOpen={isSheetOpen} onClose={close} />
        )}
      </View>
    </BasePage>
  );
}

/**
 * The page of a video's author, beside the feed. It is loaded in advance when the user has watched the video for a
 * while.
 */
function AuthorPage({ worksId, isShown }: { worksId?: number; isShown: boolean }) {
  const user = useWorks(worksId ?? 0)?.user;
  const watchedId = useLate(worksId, 1500);
  if (!user || !(isShown || watchedId === worksId)) return <View style={styles.page} />;
  return <UserHome key={user.user_id} _user={user} fullScreenMode />;
}

/** A page of the video feed with an advertisement. */
const FeedAdPage = () => (
  <View style={{ width: Screen.width, height: Screen.getHeight() }}>
    <ad.DrawFeed codeid={AdUnits[Screen.isAndroid ? 'android' : 'ios'].drawFeed} />
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000', overflow: 'hidden' },
  pager: { flex: 1 },
  head: { position: 'absolute', top: Screen.navBarHeight - 44, left: 0, flexDirection: 'row', alignItems: 'center' },
  back: { paddingHorizontal: 14, paddingVertical: 6 },
  subject: { fontSize: 17, fontWeight: 'bold', color: '#fff', ...textShadow({ color: '#00000080', radius: 3 }) },
});
