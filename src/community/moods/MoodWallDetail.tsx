import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MoodLiker, MoodRecord } from '@/api/moods';
import { CommentBar } from '@/comments/CommentBar';
import { CommentList } from '@/comments/CommentList';
import { PersonRow } from '@/comments/PersonRow';
import { RemarkList } from '@/comments/RemarkList';
import { RemarkTitles } from '@/comments/RemarkTitles';
import { useComments } from '@/comments/useComments';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useReturn } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { ListsBelow, type ListsBelowHandle } from '@/widgets/ListsBelow';
import type { PagedList } from '@/widgets/pagedList';
import type { PagedLoader } from '@/widgets/PagedLoader';
import { usePagedList } from '@/widgets/usePagedList';

import { moodComments } from './moodComments';
import { takeMood, useMood } from './moods';
import { MoodText } from './MoodText';

interface Props {
  moodId: number;
  /** The name of the mood's author. */
  title?: string;
  /** Shows the likes first, instead of the comments. */
  initial?: 'likes';
  /** The id of the comment whose thread is listed first, for example when a notice about it opens the page. */
  commentId?: number;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    moodWallDetail: Props;
  }
}

/** Loads a mood and returns the users who have liked it. Both are in the same response. */
async function loadMood(id: number) {
  const { result } = await post({ url: API.moodWall.detail, data: { id } });
  takeMood(result);
  return { items: result.like ?? [], hasMore: false };
}

/** A mood with its comments and the users who have liked it. */
export default function MoodWallDetail({ moodId, title = '心情详情', initial, commentId }: Props) {
  const id = Number(moodId);
  const mood = useMood(id);
  const { list, loader } = usePagedList(() => loadMood(id), `${id}`);
  useReturn(() => void loader.refresh());
  useEffect(() => Tools.UMeng.Event('MoodWallDetail'), []);

  return (
    <BasePage
      navItems={{ title: { text: title } }}
      statusBarStyle="default"
      isLoading={list.request !== null && list.page === 0}
    >
      {mood && <MoodBody key={id} mood={mood} likers={{ list, loader }} initial={initial} commentId={commentId} />}
      {!mood && list.failure !== undefined && <Reload onReload={() => void loader.load()} />}
    </BasePage>
  );
}

const personOf = ({ uid, user_name: username, avatar }: MoodLiker) => (
  <PersonRow user={{ user_id: uid, username, avatar }} />
);

interface BodyProps extends Pick<Props, 'initial' | 'commentId'> {
  mood: MoodRecord;
  likers: { list: PagedList<MoodLiker>; loader: PagedLoader<MoodLiker> };
}

function MoodBody({ mood, likers, initial, commentId }: BodyProps) {
  const scroll = useRef<ListsBelowHandle>(null);
  const refresh = () => void likers.loader.refresh();
  const comments = useComments(moodComments(mood, refresh, commentId));
  const [view, setView] = useState({ segment: initial ? 1 : 0, isInSight: false });
  useAppEvent('mood-wall-news', (moodId) => {
    if (moodId !== mood.id) return;
    refresh();
    void comments.loader.catchUp();
  });

  const canWrite = view.segment === 0 && (view.isInSight || comments.answered !== undefined);
  return (
    <View style={styles.body}>
      <ListsBelow
        ref={scroll}
        initial={initial ? 1 : commentId && 0}
        onView={setView}
        titles={(segment, choose) => (
          <RemarkTitles
            counts={[
              ['评论', mood.comments],
              ['同感', mood.likes],
            ]}
            segment={segment}
            onChoose={choose}
          />
        )}
        lists={[
          { loader: comments.loader, draw: (place) => <CommentList {...place} comments={comments} /> },
          {
            loader: likers.loader,
            draw: (place) => <RemarkList {...place} {...likers} emptyText="目前还没有收到同感" renderItem={personOf} />,
          },
        ]}
      >
        <MoodText mood={mood} onLiked={refresh} />
      </ListsBelow>
      {canWrite && <CommentBar comments={comments} onSending={() => scroll.current?.showList(0)} />}
    </View>
  );
}

const styles = StyleSheet.create({ body: { flex: 1 } });
