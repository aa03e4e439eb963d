import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';

import { CommentList } from '@/comments/CommentList';
import type { Comments } from '@/comments/useComments';
import { ListsBelow, type ListsBelowHandle } from '@/widgets/ListsBelow';

import { type Likes, LikesList } from './LikesList';
import { RemarkSegments } from './RemarkSegments';

export interface RemarkScrollHandle {
  /** Scrolls until the titles of the lists are at the top, and shows this list below them. */
  showRemarks(segment: number): void;
  /** Scrolls to where a comment will appear that the viewer is sending. */
  showSending(isReply: boolean): void;
}

interface Props {
  ref?: Ref<RemarkScrollHandle>;
  worksId: number;
  /** The comments and likes of the work. Undefined if they are hidden, because the work is private. */
  remarks?: { comments: Comments; likes: Likes };
  /** The index of the list that is shown first, with its title scrolled to the top of the screen. */
  initial?: number;
  canSwipe?: boolean;
  /**
   * Whether to render the lists. While the user swipes through works, only the visible work renders its lists, because
   * they are expensive.
   */
  hasLists?: boolean;
  /** Called with the index of the visible list, and with whether it is visible enough to show the comment field. */
  onView?: (view: { segment: number; isInSight: boolean }) => void;
  /** The view of the work, which is shown above the lists. */
  children: ReactNode;
}

/** A scroll view with a work, and its comments and likes below it. */
export function RemarkScroll({ ref, worksId, remarks, ...place }: Props) {
  const scroll = useRef<ListsBelowHandle>(null);
  useImperativeHandle(ref, () => ({
    showRemarks: (segment) => scroll.current?.showList(segment),
    // A new comment appears at the top of the list. A reply appears below the comment that it answers, so the list only
    // scrolls if its titles are still further down.
    showSending(isReply) {
      if (!isReply || !scroll.current?.isPastTitles()) scroll.current?.showList(0);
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
