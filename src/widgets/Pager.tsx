import { Children, isValidElement, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { Screen } from '@/theme/Screen';

import { Track } from './pager/Track';
import type { TrackHandle } from './pager/Track.types';

export interface PagerHandle {
  turnTo(page: number, animated?: boolean): void;
  /** Some pages on, or back with a negative number; it stops at the ends. */
  turnBy(pages: number, animated?: boolean): void;
  /**
   * For pages that take the fingers themselves, such as zoomed pictures: moves the pages some points to
   * the right of their place and holds them there until the next turn, which may be one by no page.
   */
  drag(distance: number): void;
}

interface Props {
  ref?: Ref<PagerHandle>;
  /** The pages. Their keys tell them apart when they change. */
  children: ReactNode;
  /** The page shown first. */
  startPage?: number;
  /** The width of the screen when absent. */
  width?: number;
  /** The height is here, or comes from the highest page. It may change at any time. */
  style?: StyleProp<ViewStyle>;
  /** How much of the pages beside the shown one is seen at each side, beyond the width. */
  peek?: number;
  canSwipe?: boolean;
  /** How many pages on each side of the shown one are kept alive; all others are released. */
  neighbours?: number;
  /** Called when another page has come to rest, whether a swipe or the program turned to it. */
  onPageChange?: (page: number) => void;
}

/**
 * Pages side by side, turned by finger, trackpad, mouse or program. Pagers may stand inside pagers: the
 * inner one moves first.
 *
 *     <Pager ref={this.pager} startPage={1} onPageChange={(page) => this.setState({ page })}>
 *       {categories.map((category) => <Photos key={category.id} category={category} />)}
 *     </Pager>
 */
export function Pager({
  ref,
  children,
  startPage = 0,
  width = Screen.width,
  style,
  peek = 0,
  canSwipe = true,
  neighbours = 1,
  onPageChange,
}: Props) {
  const pages = Children.toArray(children);
  const track = useRef<TrackHandle>(null);
  const [page, setPage] = useState(startPage);
  /** The pages in sight, which are two while the strip moves. */
  const [[first, last], setInSight] = useState([startPage, startPage]);
  /** Where the last move leads, for moves that follow before it has ended. */
  const heading = useRef(startPage);

  function turnTo(target: number, animated = true) {
    heading.current = Math.max(0, Math.min(target, pages.length - 1));
    track.current?.turnTo(heading.current, animated);
  }
  useImperativeHandle(ref, () => ({
    turnTo,
    turnBy: (count, animated) => turnTo(heading.current + count, animated),
    drag: (distance) => track.current?.holdAt(heading.current - distance / width),
  }));

  function follow(place: number) {
    const [from, to] = [Math.floor(place), Math.ceil(place)];
    if (from !== first || to !== last) setInSight([from, to]);
  }

  function settle(settled: number) {
    heading.current = settled;
    follow(settled);
    if (settled === page) return;
    setPage(settled);
    onPageChange?.(settled);
  }

  const isInSight = (place: number) => place >= first && place <= last;
  const isAlive = (place: number) => Math.abs(place - page) <= neighbours || isInSight(place);
  return (
    <View style={[{ width: width + 2 * peek }, style]}>
      <Track
        ref={track}
        pages={pages.map((content, place) => ({
          key: String(isValidElement(content) ? content.key : place),
          content: isAlive(place) && content,
          isOut: peek === 0 && !isInSight(place),
        }))}
        width={width}
        peek={peek}
        startPage={startPage}
        canSwipe={canSwipe}
        onMove={follow}
        onRest={settle}
      />
    </View>
  );
}
