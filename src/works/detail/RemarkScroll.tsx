import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type NativeScrollEvent, ScrollView, View } from 'react-native';

import type { CommentRecord } from '@/api/comments';
import { CommentList } from '@/comments/CommentList';
import type { Comments } from '@/comments/useComments';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import { type Likes, LikesList } from './LikesList';
import { RemarkSegments, SEGMENTS_HEIGHT } from './RemarkSegments';

export interface RemarkScrollHandle {
  /** Brings the titles of the lists to the top, with this list below them. */
  showRemarks(segment: number): void;
  /** Brings a comment that was just sent into sight. */
  showSent(comment: CommentRecord): void;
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

/** Within these of the end the next page is asked for. */
const NEAR = 200;

/**
 * A work, and below it its comments and likes, side by side. All scrolls together, and the titles of the two
 * lists stay at the top. The lists are as high as the one in view.
 */
export function RemarkScroll({ ref, worksId, remarks, initial, canSwipe, hasLists = true, onView, children }: Props) {
  const scroll = useRef<ScrollView>(null);
  const pager = useRef<PagerHandle>(null);
  const [segment, setSegment] = useState(initial ?? 0);
  const [heights, setHeights] = useState([0, 0]);
  const [isPlaced, setPlaced] = useState(initial === undefined);
  /** Where the titles stand. */
  const top = useRef(0);
  const offset = useRef(0);
  const isInSight = useRef(false);

  const scrollToTitles = (animated: boolean) => scroll.current?.scrollTo({ y: top.current, animated });

  function turn(to: number) {
    setSegment(to);
    onView?.({ segment: to, isInSight: isInSight.current });
  }
  function showRemarks(to: number) {
    if (to !== segment) {
      turn(to);
      pager.current?.turnTo(to);
    }
    scrollToTitles(true);
  }
  // A new comment stands first, once it is drawn. An answer stands below a comment that may have been the last on the screen.
  function showSent({ root_id }: CommentRecord) {
    if (!root_id || offset.current < top.current) setTimeout(() => showRemarks(0), 100);
  }
  useImperativeHandle(ref, () => ({ showRemarks, showSent }));

  function follow(y: number) {
    offset.current = y;
    const isNow = top.current - y < 0.7 * Screen.height - Screen.navBarHeight;
    if (isNow === isInSight.current) return;
    isInSight.current = isNow;
    onView?.({ segment, isInSight: isNow });
  }
  function place(height: number) {
    top.current = height;
    if (isPlaced) return;
    scrollToTitles(false);
    setPlaced(true);
  }
  function onScroll({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) {
    follow(contentOffset.y);
    const left = contentSize.height - layoutMeasurement.height - contentOffset.y;
    if (left < NEAR && remarks) void [remarks.comments, remarks.likes][segment].loader.loadMore();
  }

  const leastHeight = Screen.bodyHeight - SEGMENTS_HEIGHT;
  const measure = (list: number) => (height: number) =>
    setHeights((known) => known.map((old, index) => (index === list ? height : old)));
  return (
    <ScrollView
      ref={scroll}
      style={[styles.page, !isPlaced && styles.hidden]}
      stickyHeaderIndices={remarks && [1]}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => onScroll(nativeEvent)}
    >
      <View onLayout={({ nativeEvent }) => place(nativeEvent.layout.height)}>{children}</View>
      {remarks && <RemarkSegments worksId={worksId} segment={segment} onChoose={showRemarks} />}
      {remarks && !hasLists && <View style={[styles.lists, { height: leastHeight }]} />}
      {remarks && hasLists && (
        <Pager
          ref={pager}
          startPage={segment}
          canSwipe={canSwipe}
          style={[styles.lists, { height: Math.max(heights[segment], leastHeight) }]}
          onPageChange={turn}
        >
          <CommentList comments={remarks.comments} isEmbedded onHeight={measure(0)} />
          <LikesList likes={remarks.likes} isEmbedded onHeight={measure(1)} />
        </Pager>
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { opacity: 0 },
  lists: { backgroundColor: Theme.backgroundLight },
});
