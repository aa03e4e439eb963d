import { Fragment, type ReactElement, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type NativeScrollEvent, ScrollView, StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { Pager, type PagerHandle } from './Pager';

export interface ListsBelowHandle {
  /** Brings the titles of the lists to the top, with this list below them. */
  showList(segment: number): void;
  /** Whether the titles have left the screen at its top. */
  isPastTitles(): boolean;
}

/** For a list that stands inside a page, which scrolls it and loads more at its end. */
interface Embedded {
  isEmbedded: true;
  /** Told the height of all rows. */
  onHeight: (height: number) => void;
}

type DrawTitles = (segment: number, choose: (segment: number) => void) => ReactElement;

interface Props {
  ref?: Ref<ListsBelowHandle>;
  /** `choose` is for taps on the titles. */
  titles: DrawTitles;
  /** Each with what loads its next page. Absent while nobody may see them. */
  lists?: { draw: (place: Embedded) => ReactElement; loader: { loadMore(): unknown } }[];
  /** Opens on this list, with its title at the top. */
  initial?: number;
  canSwipe?: boolean;
  /** What is leafed past costs less without its lists. */
  hasLists?: boolean;
  /** A bar of this height lies over the page. The titles stop below it, and don't stay there. */
  barHeight?: number;
  onScroll?: (offset: number) => void;
  /** The list in view, and whether it has come up far enough for somebody to write. */
  onView?: (view: { segment: number; isInSight: boolean }) => void;
  /** What the lists are about. */
  children: ReactNode;
}

/** Within these of the end the next page is asked for. */
const NEAR = 200;
const TITLES = 44;

/**
 * Something, and below it lists about it, side by side. All scrolls together, and the titles of the lists stay
 * at the top. The lists are as high as the one in view.
 */
export function ListsBelow(props: Props) {
  const { ref, titles, lists, initial, canSwipe, hasLists = true, barHeight = 0, onScroll, onView, children } = props;
  const scroll = useRef<ScrollView>(null);
  const pager = useRef<PagerHandle>(null);
  const [segment, setSegment] = useState(initial ?? 0);
  /** Until then only the first list is drawn. */
  const [hasTurned, setTurned] = useState(false);
  const [heights, setHeights] = useState<number[]>([]);
  const [isPlaced, setPlaced] = useState(initial === undefined);
  /** How far the page is scrolled when the titles stand at the top. */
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
