/**
 * Fingers and trackpads move the strip by the browser's own scrolling, which stops at pages and hands
 * over to a pager around this one at the ends. The mouse drags it by script.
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
  /** Where the program leads the strip, until it is there or a finger takes over. */
  const goal = useRef<number>(undefined);

  function turnTo(target: number, animated: boolean) {
    goal.current = target;
    stopAtAll(strip.current!);
    // While another screen covers the pager nothing scrolls.
    if (strip.current!.clientWidth === 0) page.current = target;
    // Browsers lead the strip back to its last stop when it changes its height on the way.
    if (animated) setStops(strip.current!, false);
    void strip.current!.scrollTo({ left: target * width, behavior: animated ? 'smooth' : 'instant' });
  }

  // The first page, and the same one again when the window changes its width or the pager comes back to sight.
  useLayoutEffect(() => {
    const view = strip.current!;
    // It also tells of the first size, before anything is painted. Sooner the browser would lay out the page twice.
    const observer = new ResizeObserver(() => (view.scrollLeft = page.current * width));
    observer.observe(view);
    return () => observer.disconnect();
  }, [width]);

  const [watch] = useState(() => new RestWatch());
  const rest = useEffectEvent(() => {
    const view = strip.current!;
    // Another screen has come over the pager: it has no place until it is seen again.
    if (view.clientWidth === 0) return;
    const place = view.scrollLeft / width;
    const nearest = Math.round(place);
    if (goal.current !== undefined && goal.current !== nearest) return turnTo(goal.current, false);
    if (Math.abs(place - nearest) * width <= 1) {
      page.current = nearest;
      goal.current = undefined;
      setStops(view, true);
      stopAtAll(view);
      onRest(nearest);
    } else if (view.style.scrollSnapType === 'none') {
      // A finger caught the strip while it went home from a mouse.
      turnTo(nearest, true);
    } else {
      watch.move();
    }
  });
  // Ends together with the strip: other effects end after it.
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
        // The lists in the pages report their scrolling here as well.
        if (target !== currentTarget) return;
        onMove(currentTarget.scrollLeft / width);
        watch.move();
      }}
      onTouchStart={({ currentTarget }) => {
        goal.current = undefined;
        stopBeside(currentTarget, Math.round(currentTarget.scrollLeft / width));
        watch.hold();
      }}
      onTouchEnd={({ touches }) => touches.length === 0 && watch.letGo()}
      onTouchCancel={watch.letGo}
    >
      {pages.map(({ key, content, isOut }) => (
        <div key={key} inert={isOut} style={{ ...pageStyle, width }}>
          {content}
        </div>
      ))}
    </div>
  );
}

/** While the mouse drags, the strip must stand between pages. */
function setStops(strip: HTMLElement, areOn: boolean) {
  strip.style.scrollSnapType = areOn ? 'x mandatory' : 'none';
}

function stopAt(strip: HTMLElement, isStop: (page: number) => boolean) {
  Array.from(strip.children as HTMLCollectionOf<HTMLElement>).forEach(({ style }, page) => {
    style.scrollSnapAlign = isStop(page) ? 'start' : 'none';
  });
}

const stopAtAll = (strip: HTMLElement) => stopAt(strip, () => true);

/** For a finger, which turns one page. Browsers let a quick one that lifts close to the next page fly past that to the page behind. */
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
