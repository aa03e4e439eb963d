import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';

import { CommentList } from '@/comments/CommentList';
import type { Comments } from '@/comments/useComments';
import { ListsBelow, type ListsBelowHandle } from '@/widgets/ListsBelow';

import { type Likes, LikesList } from './LikesList';
import { RemarkSegments } from './RemarkSegments';

export interface RemarkScrollHandle {
  /** Brings the titles of the lists to the top, with this list below them. */
  showRemarks(segment: number): void;
  /** Brings a comment that was just sent into sight. */
  showSent(isReply: boolean): void;
}

interface Props {
  ref?: Ref<RemarkScrollHandle>;
  worksId: number;
  /** Absent while nobody may see them. */
  remarks?: { comments: Comments; likes: Likes };
  /** Opens on this list, with its title at the top. */
  initial?: number;
  canSwipe?: boolean;
  /** The lists come when the work is looked at: leafing past it costs less without them. */
  hasLists?: boolean;
  /** The list in view, and whether it has come up far enough for somebody to write. */
  onView?: (view: { segment: number; isInSight: boolean }) => void;
  /** The work itself. */
  children: ReactNode;
}

/** A work, and below it its comments and likes. */
export function RemarkScroll({ ref, worksId, remarks, ...place }: Props) {
  const scroll = useRef<ListsBelowHandle>(null);
  useImperativeHandle(ref, () => ({
    showRemarks: (segment) => scroll.current?.showList(segment),
    // A new comment stands first, once it is drawn. An answer stands below a comment that may have been the last on the screen.
    showSent(isReply) {
      if (!isReply || !scroll.current?.isPastTitles()) setTimeout(() => scroll.current?.showList(0), 100);
    },
  }));
  return (
    <ListsBelow
      {...place}
      ref={scroll}
      titles={(segment, choose) => <RemarkSegments worksId={worksId} segment={segment} onChoose={choose} />}
      lists={
        remarks && [
          {
            loader: remarks.comments.loader,
            draw: (embedded) => <CommentList {...embedded} comments={remarks.comments} />,
          },
          { loader: remarks.likes.loader, draw: (embedded) => <LikesList {...embedded} likes={remarks.likes} /> },
        ]
      }
    />
  );
}
