import { Fragment, type ReactElement, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type NativeScrollEvent, ScrollView, StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { Pager, type PagerHandle } from './Pager';

export interface ListsBelowHandle {
  /** Selects a list and scrolls the page until the list titles are at the top of the screen. */
  showList(segment: number): void;
  /** Returns whether the page has been scrolled so far that the list titles have reached the top of the screen. */
  isPastTitles(): boolean;
}

/** The props of a list that is rendered inside a page. The page scrolls the list and loads more rows at its end. */
interface Embedded {
  isEmbedded: true;
  /** Called with the total height of the rows, in points. */
  onHeight: (height: number) => void;
}

type DrawTitles = (segment: number, choose: (segment: number) => void) => ReactElement;

interface Props {
  ref?: Ref<ListsBelowHandle>;
  /** Renders the titles of the lists. Taps on a title must call `choose`. */
  titles: DrawTitles;
  /** The lists, each with the loader of its next page. Undefined while the user isn't allowed to see them. */
  lists?: { draw: (place: Embedded) => ReactElement; loader: { loadMore(): unknown } }[];
  /** The index of the list that is selected when the page opens. The page is then scrolled to the list titles. */
  initial?: number;
  canSwipe?: boolean;
  /**
   * False renders an empty space in place of the lists. Used for pages that the user only swipes past, because lists
   * are expensive.
   */
  hasLists?: boolean;
  /**
   * The height in points of a navigation bar that covers the top of the page. The titles then scroll away with the page
   * instead of staying at the top.
   */
  barHeight?: number;
  onScroll?: (offset: number) => void;
  /**
   * Called with the index of the visible list. `isInSight` is true if the lists are scrolled up far enough for the user
   * to write a comment.
   */
  onView?: (view: { segment: number; isInSight: boolean }) => void;
  /** The content above the lists. */
  children: ReactNode;
}

/** The next page is requested when the user is this close to the end of the list, in points. */
const NEAR = 200;
const TITLES = 44;

/**
 * A page with content at the top, and below it several lists side by side, such as the comments and likes of a work.
 * Everything scrolls together, and the titles of the lists stay at the top of the screen. The area of the lists is as
 * high as the visible list.
 */
export function ListsBelow(props: Props) {
  const { ref, titles, lists, initial, canSwipe, hasLists = true, barHeight = 0, onScroll, onView, children } = props;
  const scroll = useRef<ScrollView>(null);
  const pager = useRef<PagerHandle>(null);
  const [segment, setSegment] = useState(initial ?? 0);
  /** Whether the user has selected another list. Until then, only the first list is rendered. */
  const [hasTurned, setTurned] = useState(false);
  const [heights, setHeights] = useState<number[]>([]);
  const [isPlaced, setPlaced] = useState(initial === undefined);
  /** The scroll position at which the list titles reach the top of the screen, in points. */
  const top = useRef(0);
  const offset = useRef(0);
  const isInSight = useRef(false);

  const scrollToTitles = (animated: boolean) => scroll.current?.scrollTo({ y: top.current, animated });

  function turn(to: number) {
    setSegment(to);
    setTurned(true);
    onView?.({ segment: to, isInSight: isInSight.current });
  }
  function choose(to: number) {
    if (to === segment) return;
    turn(to);
    pager.current?.turnTo(to);
  }
  function showList(to: number) {
    choose(to);
    scrollToTitles(true);
  }
  useImperativeHandle(ref, () => ({ showList, isPastTitles: () => offset.current >= top.current }));

  function follow(y: number) {
    offset.current = y;
    onScroll?.(y);
    const isNow = top.current - y < 0.7 * Screen.height - Screen.navBarHeight;
    if (isNow === isInSight.current) return;
    isInSight.current = isNow;
    onView?.({ segment, isInSight: isNow });
  }
  function place(height: number) {
    top.current = height - barHeight;
    if (isPlaced) return follow(offset.current);
    scrollToTitles(false);
    setPlaced(true);
  }
  function onScrolled({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) {
    follow(contentOffset.y);
    const left = contentSize.height - layoutMeasurement.height - contentOffset.y;
    if (left < NEAR) void lists?.[segment].loader.loadMore();
  }

  const isPinned = barHeight === 0;
  const leastHeight = Screen.bodyHeight - TITLES;
  const measure = (list: number) => (height: number) =>
    setHeights((known) => (known[list] === height ? known : Object.assign([...known], { [list]: height })));
  return (
    <ScrollView
      ref={scroll}
      style={[styles.page, !isPlaced && styles.hidden]}
      stickyHeaderIndices={lists && isPinned ? [1] : undefined}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => onScrolled(nativeEvent)}
    >
      <View onLayout={({ nativeEvent }) => place(nativeEvent.layout.height)}>{children}</View>
      {lists && <Titles draw={titles} segment={segment} choose={isPinned ? showList : choose} />}
      {lists && !hasLists && <View style={[styles.lists, { height: leastHeight }]} />}
      {lists && hasLists && (
        <Pager
          ref={pager}
          startPage={segment}
          neighbours={hasTurned ? 1 : 0}
          canSwipe={canSwipe}
          style={[styles.lists, { height: Math.max(heights[segment] ?? 0, leastHeight) }]}
          onPageChange={turn}
        >
          {lists.map(({ draw }, list) => (
            <Fragment key={list}>{draw({ isEmbedded: true, onHeight: measure(list) })}</Fragment>
          ))}
        </Pager>
      )}
    </ScrollView>
  );
}

interface TitlesProps {
  draw: DrawTitles;
  segment: number;
  choose: (segment: number) => void;
}

const Titles = ({ draw, segment, choose }: TitlesProps) => draw(segment, choose);

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { opacity: 0 },
  lists: { backgroundColor: Theme.backgroundLight },
});
