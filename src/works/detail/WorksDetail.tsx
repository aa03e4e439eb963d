import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { CommentBar } from '@/comments/CommentBar';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useClose, useReturn } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import { useWorks } from '@/models/useRecords';
import { Works } from '@/models/Works';
import { Tools } from '@/services/Tools';

import { WorksCard } from '../card/WorksCard';
import { useLikes } from './LikesList';
import { MissingWorks } from './MissingWorks';
import { RemarkScroll, type RemarkScrollHandle } from './RemarkScroll';
import { TipBlock } from './TipBlock';
import { useWorksComments } from './useWorksComments';

interface Props {
  worksId?: number;
  /** The work to show, which can be passed instead of `worksId`. Only its id is used. */
  item?: { item: WorksRecord };
  /** Scrolls to the comments or likes when the page opens. */
  initial?: 'comments' | 'likes';
  /** The id of the comment that is listed first, for example when a notice about it opens the page. */
  commentId?: number;
  from?: string;
  isAtIndex?: boolean;
  _parent?: { setStatusBar?(): void };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksDetail: Props;
  }
}

/** The page of a single work, with its comments and likes. */
export default function WorksDetail({ worksId, item, initial, commentId, from, _parent }: Props) {
  const id = Number(worksId ?? item?.item.id);
  const close = useClose();
  // If a list has already loaded the work, the page shows it immediately, and the response only updates its counts.
  const works = useWorks(id);
  const { isLoading, hasFailed, reload } = useLoad(() => Works.find(id), id);
  useReturn(() => void Works.updateAndEmitWorks(id).catch(() => undefined));

  useEffect(() => Tools.UMeng.Event('BrowseWorks'), []);
  const opener = useRef(from === 'userHome' ? _parent : undefined);
  useEffect(() => {
    const { current } = opener;
    return () => current?.setStatusBar?.();
  }, []);

  return (
    <BasePage navItems={{ title: { text: '作品详情' } }} statusBarStyle="default" isLoading={isLoading}>
      {works ? (
        <WorksBody key={id} works={works} initial={initial} commentId={commentId} onDeleted={close} />
      ) : (
        !isLoading && (hasFailed ? <Reload onReload={reload} /> : <MissingWorks />)
      )}
    </BasePage>
  );
}

interface BodyProps extends Pick<Props, 'initial' | 'commentId'> {
  works: WorksRecord;
  onDeleted: () => void;
}

function WorksBody({ works, initial, commentId, onDeleted }: BodyProps) {
  const { id } = works;
  const isOpen = works.public === true && !globalThis.isAppPro;
  const scroll = useRef<RemarkScrollHandle>(null);
  const comments = useWorksComments(id, isOpen, commentId);
  const likes = useLikes(id, isOpen);
  const [view, setView] = useState({ segment: initial === 'likes' ? 1 : 0, isInSight: false });

  const showComments = () => scroll.current?.showRemarks(0);
  const canWrite = isOpen && view.segment === 0 && (view.isInSight || comments.answered !== undefined);
  return (
    <View style={styles.body}>
      <RemarkScroll
        ref={scroll}
        worksId={id}
        remarks={isOpen ? { comments, likes } : undefined}
        initial={isOpen && initial ? Number(initial === 'likes') : undefined}
        onView={setView}
      >
        <WorksCard item={works} type="detail" parent={{ onDeleted, scrollCommentTop: showComments }} />
        {isOpen && <TipBlock works={works} />}
      </RemarkScroll>
      {canWrite && <CommentBar comments={comments} onSending={(isReply) => scroll.current?.showSending(isReply)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1 },
});
