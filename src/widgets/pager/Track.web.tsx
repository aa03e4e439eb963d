/**
 * The scrolling row of a pager's pages in browsers. Touch and trackpads use the browser's own scrolling, which snaps to
 * pages, and which continues in a surrounding pager after the first or last page. Dragging with the mouse is
 * implemented here.
 */
import {
  type CSSProperties,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';

import { takeMouseDrags, turnAfter } from '@/platform/pointers.web';

import { RestWatch } from './RestWatch';
import type { TrackProps } from './Track.types';

export function Track({ ref, pages, width, peek, startPage, canSwipe, onMove, onRest }: TrackProps) {
  const strip = useRef<HTMLDivElement>(null);
  const page = useRef(startPage);
  /** The page to which `turnTo` is scrolling, until the page is reached or the user touches the pager. */
  const goal = useRef<number>(undefined);
  /**
   * Whether the user has touched the pager and it hasn't stopped since. Meanwhile all pages can be reached: whenever
   * `inert` changes, Firefox lays out the pages again, and returns to the page where the touch began.
   */
  const [isTouched, setTouched] = useState(false);

  function turnTo(target: number, animated: boolean) {
    goal.current = target;
    stopAtAll(strip.current!);
    // Browsers can't scroll a pager that is hidden behind another screen, which can also happen before it has stopped.
    if (!animated || strip.current!.clientWidth === 0) page.current = target;
    // If the height of the pager changes during a smooth scroll, browsers snap back to the previous page unless
    // snapping is off.
    if (animated) setStops(strip.current!, false);
    void strip.current!.scrollTo({ left: target * width, behavior: animated ? 'smooth' : 'instant' });
  }

  // Scrolls to the first page initially, and back to the current page when the width of the window changes or the pager
  // becomes visible again.
  useLayoutEffect(() => {
    const view = strip.current!;
    // The observer also reports the initial size, before the first paint. Scrolling earlier would force an additional
    // layout.
    let laidWidth = 0;
    const observer = new ResizeObserver(() => {
      // In some browsers, the keyboard changes the height. Pages that still move on after a swipe must not jump back.
      if (view.clientWidth === laidWidth) return;
      laidWidth = view.clientWidth;
      view.scrollLeft = page.current * width;
    });
    observer.observe(view);
    return () => observer.disconnect();
  }, [width]);

  /** Where the pager last paused between two pages. */
  const stuckAt = useRef<number>(undefined);
  const [watch] = useState(() => new RestWatch());
  const rest = useEffectEvent(() => {
    const view = strip.current!;
    // A pager that is hidden behind another screen has no scroll position.
    if (view.clientWidth === 0) return setTouched(false);
    const place = view.scrollLeft / width;
    const nearest = Math.round(place);
    if (goal.current !== undefined && goal.current !== nearest) return turnTo(goal.current, false);
    if (Math.abs(place - nearest) * width <= 1) {
      page.current = nearest;
      goal.current = undefined;
      setStops(view, true);
      stopAtAll(view);
      setTouched(false);
      onRest(nearest);
    } else if (view.style.scrollSnapType === 'none' || (isTouched && place === stuckAt.current)) {
      // The user has touched the pager while it was returning to a page after a mouse drag, or Firefox has left it
      // between two pages because the touch was cancelled.
      turnTo(nearest, true);
    } else {
      stuckAt.current = place;
      watch.move();
    }
  });
  // A layout effect, because other effects are only cleaned up after the element has been removed.
  useLayoutEffect(() => watch.start(() => rest()), [watch]);

  useImperativeHandle(ref, () => ({
    turnTo(target, animated) {
      turnTo(target, animated);
      watch.letGo();
    },
    holdAt(place) {
      watch.hold();
      setStops(strip.current!, false);
      strip.current!.scrollLeft = place * width;
    },
  }));

  const canFollow = useEffectEvent((direction: 1 | -1) => {
    const { scrollLeft, scrollWidth, clientWidth } = strip.current!;
    return canSwipe && (direction > 0 ? scrollLeft > 0 : scrollLeft < scrollWidth - clientWidth - 1);
  });
  const land = useEffectEvent((speed: number) => {
    const place = strip.current!.scrollLeft / width;
    const way = turnAfter(place - page.current, speed);
    if (way === 0) turnTo(page.current, true);
    else turnTo(way > 0 ? Math.ceil(place) : Math.floor(place), true);
  });
  useEffect(() => {
    const view = strip.current!;
    let from = 0;
    return takeMouseDrags(view, {
      axis: 'x',
      begin(direction) {
        if (!canFollow(direction)) return false;
        from = view.scrollLeft;
        goal.current = undefined;
        setStops(view, false);
        watch.hold();
        return true;
      },
      move(distance) {
        view.scrollLeft = from - distance;
      },
      end(speed) {
        land(speed);
        watch.letGo();
      },
    });
  }, [watch]);

  return (
    <div
      ref={strip}
      style={{ ...stripStyle, overflowX: canSwipe ? 'auto' : 'hidden', paddingInline: peek, scrollPaddingInline: peek }}
      onScroll={({ target, currentTarget }) => {
        // React also calls this handler for scroll events of the lists inside the pages.
        if (target !== currentTarget) return;
        // A pager that has just been hidden has no scroll position.
        if (currentTarget.clientWidth === 0) return;
        onMove(currentTarget.scrollLeft / width);
        watch.move();
      }}
      onTouchStart={({ currentTarget }) => {
        goal.current = undefined;
        stopBeside(currentTarget, Math.round(currentTarget.scrollLeft / width));
        setTouched(true);
        watch.hold();
      }}
      onTouchEnd={({ touches }) => touches.length === 0 && watch.letGo()}
      onTouchCancel={watch.letGo}
    >
      {pages.map(({ key, content, isOut }) => (
        <div key={key} inert={isOut && !isTouched} style={{ ...pageStyle, width }}>
          {content}
        </div>
      ))}
    </div>
  );
}

/**
 * Turns scroll snapping on or off. It must be off while the mouse drags the pages, so that they can stop between two
 * snap points.
 */
function setStops(strip: HTMLElement, areOn: boolean) {
  strip.style.scrollSnapType = areOn ? 'x mandatory' : 'none';
}

function stopAt(strip: HTMLElement, isStop: (page: number) => boolean) {
  Array.from(strip.children as HTMLCollectionOf<HTMLElement>).forEach(({ style }, page) => {
    style.scrollSnapAlign = isStop(page) ? 'start' : 'none';
  });
}

const stopAtAll = (strip: HTMLElement) => stopAt(strip, () => true);

/**
 * Only snaps to the current page and its neighbours, so that a swipe turns a single page. Otherwise browsers let a fast
 * swipe that ends close to the next page continue to the page after it.
 */
const stopBeside = (strip: HTMLElement, shown: number) => stopAt(strip, (page) => Math.abs(page - shown) <= 1);

const stripStyle: CSSProperties = {
  display: 'flex',
  height: '100%',
  overflowY: 'hidden',
  scrollSnapType: 'x mandatory',
  scrollbarWidth: 'none',
};

const pageStyle: CSSProperties = {
  display: 'flex',
  flexDirection: 'column',
  flex: 'none',
  scrollSnapAlign: 'start',
  scrollSnapStop: 'always',
};
