import { Children, isValidElement, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { Screen } from '@/theme/Screen';

import { Track } from './pager/Track';
import type { TrackHandle } from './pager/Track.types';

export interface PagerHandle {
  turnTo(page: number, animated?: boolean): void;
  /** Turns forward by this number of pages, or back if it is negative. Stops at the first and the last page. */
  turnBy(pages: number, animated?: boolean): void;
  /**
   * For pages that handle touches themselves, such as zoomed pictures. Moves the current page by `distance` points to
   * the right and holds it there until the next call of `turnTo` or `turnBy`, which can also return to the current
   * page.
   */
  drag(distance: number): void;
  /** Stops a movement at the page that is mostly visible. */
  stop(): void;
}

interface Props {
  ref?: Ref<PagerHandle>;
  /** The pages. Each needs a key, by which it is identified when the pages change. */
  children: ReactNode;
  /** The index of the page that is shown first. */
  startPage?: number;
  /** The width of a page in points. Defaults to the width of the screen. */
  width?: number;
  /**
   * The style of the pager. Without a `height`, the pager is as high as its highest page. The height can change at any
   * time.
   */
  style?: StyleProp<ViewStyle>;
  /**
   * How much of the neighbouring pages is visible on each side, in points. The pager is wider by this amount on both
   * sides.
   */
  peek?: number;
  canSwipe?: boolean;
  /** How many pages on each side of the current page stay mounted. All other pages are unmounted. */
  neighbours?: number;
  /** Called when the pager has stopped at another page, after a swipe or a call of `turnTo` or `turnBy`. */
  onPageChange?: (page: number) => void;
  /**
   * Called as soon as another page is mostly visible, also while the pages still move. For controls outside the pager
   * that concern the page in front.
   */
  onFrontChange?: (page: number) => void;
}

/**
 * Shows pages side by side, which the user turns by touch, trackpad or mouse. Pagers can be nested: the inner pager
 * moves first.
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
  onFrontChange,
}: Props) {
  const pages = Children.toArray(children);
  const track = useRef<TrackHandle>(null);
  const [page, setPage] = useState(startPage);
  /** The indices of the first and the last visible page. While the pages move, two of them are visible. */
  const [[first, last], setInSight] = useState([startPage, startPage]);
  /** The target page of the latest turn. Further turns start from this page, even if the animation hasn't ended. */
  const heading = useRef(startPage);
  /** The page that is mostly visible. */
  const front = useRef(startPage);

  function turnTo(target: number, animated = true) {
    heading.current = Math.max(0, Math.min(target, pages.length - 1));
    track.current?.turnTo(heading.current, animated);
  }
  useImperativeHandle(ref, () => ({
    turnTo,
    turnBy: (count, animated) => turnTo(heading.current + count, animated),
    drag: (distance) => track.current?.holdAt(heading.current - distance / width),
    // On Android, only another animation ends the one in which the pages move on after a swipe
    // (`ReactHorizontalScrollView.java`).
    stop: () => turnTo(front.current, Screen.isAndroid),
  }));

  function follow(place: number) {
    const [from, to] = [Math.floor(place), Math.ceil(place)];
    if (from !== first || to !== last) setInSight([from, to]);
    const nearest = Math.max(0, Math.min(Math.round(place), pages.length - 1));
    if (nearest === front.current) return;
    front.current = nearest;
    onFrontChange?.(nearest);
  }

  function settle(settled: number) {
    heading.current = settled;
    follow(settled);
    if (settled === page) return;
    setPage(settled);
    onPageChange?.(settled);
  }

  const isInSight = (index: number) => index >= first && index <= last;
  const isAlive = (index: number) => Math.abs(index - page) <= neighbours || isInSight(index);
  return (
    <View style={[{ width: width + 2 * peek }, style]}>
      <Track
        ref={track}
        pages={pages.map((content, index) => ({
          key: String(isValidElement(content) ? content.key : index),
          content: isAlive(index) && content,
          isOut: peek === 0 && !isInSight(index),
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
