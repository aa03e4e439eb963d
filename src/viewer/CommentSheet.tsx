/*
 * Shows comments and likes as two pages of a sheet, with the segment state linking the buttons in
 * the head to the pager.
 */
import { useRef, useState } from 'react';

import { CommentBar } from '@/comments/CommentBar';
import { CommentList } from '@/comments/CommentList';
import { Screen } from '@/theme/Screen';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { LikesList, useLikes } from '@/works/detail/LikesList';
import { RemarkSegments } from '@/works/detail/RemarkSegments';
import { useWorksComments } from '@/works/detail/useWorksComments';

import { FeedSheet } from './FeedSheet';

interface Props {
  worksId: number;
  isOpen: boolean;
  onClose: () => void;
}

/** A sheet with the comments and likes of a video, over the video feed. */
export function CommentSheet({ worksId, isOpen, onClose }: Props) {
  // Loaded here and not inside the pages, so that the comment bar and the comment list work on the
  // same object.
  const comments = useWorksComments(worksId);
  const likes = useLikes(worksId);
  const pager = useRef<PagerHandle>(null);
  const [segment, setSegment] = useState(0);
  function choose(to: number) {
    setSegment(to);
    pager.current?.turnTo(to);
  }
  // The bar for writing belongs to the comments, so it is left out on the page of likes. A swipe
  // updates the segment through onPageChange, a tap through choose.
  return (
    <FeedSheet
      isOpen={isOpen}
      onClose={onClose}
      head={<RemarkSegments worksId={worksId} segment={segment} onChoose={choose} />}
      bar={segment === 0 && <CommentBar comments={comments} navBarHidden />}
    >
      <Pager ref={pager} width={Screen.width} style={{ flex: 1 }} onPageChange={setSegment}>
        <CommentList comments={comments} />
        <LikesList likes={likes} />
      </Pager>
    </FeedSheet>
  );
}
