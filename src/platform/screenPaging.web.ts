import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { ScrollView } from 'react-native';

import { takeMouseDrags, turnAfter } from './pointers.web';

/**
 * The time between two separate turns of the mouse wheel, in milliseconds. Wheel events that follow each other faster
 * turn only one page.
 */
const PAUSE = 150;

const stops = 'y mandatory';

/** Uses CSS scroll snapping, because with the paging of react-native-web a fast flick skips several rows. */
export const screenPaging = {
  frame: { style: { scrollSnapType: stops } as object },
  page: { scrollSnapAlign: 'start', scrollSnapStop: 'always' } as object,

  /**
   * Lets the mouse wheel and the dragging mouse turn the pages. By default, browsers revert the small steps of a wheel,
   * and dragging has no effect.
   */
  useMouse(scroll: RefObject<ScrollView | null>, canSwipe: boolean) {
    const canTurn = useEffectEvent(() => canSwipe);
    useEffect(() => {
      const view = scroll.current!.getScrollableNode() as HTMLElement;
      const place = () => view.scrollTop / view.clientHeight;
      const listeners = new AbortController();

      let turnedAt = 0;
      function wheel(event: WheelEvent) {
        if (event.ctrlKey || Math.abs(event.deltaX) >= Math.abs(event.deltaY)) return;
        event.preventDefault();
        const isNew = event.timeStamp - turnedAt > PAUSE;
        turnedAt = event.timeStamp;
        if (isNew && canTurn()) turnTo(Math.round(place()) + Math.sign(event.deltaY));
      }
      view.addEventListener('wheel', wheel, { passive: false, signal: listeners.signal });

      let from = 0;
      let goal: number | undefined;
      function turnTo(page: number) {
        goal = Math.max(0, Math.min(page, view.scrollHeight / view.clientHeight - 1));
        scroll.current!.scrollTo({ y: goal * view.clientHeight });
        stopAtGoal();
      }
      function stopAtGoal() {
        if (goal !== undefined && Math.abs(goal - place()) * view.clientHeight < 1) view.style.scrollSnapType = stops;
      }
      view.addEventListener('scroll', stopAtGoal, { signal: listeners.signal });
      const stopDrags = takeMouseDrags(view, {
        axis: 'y',
        begin(direction) {
          if (
            !canTurn() ||
            (direction > 0 ? place() <= 0 : view.scrollTop >= view.scrollHeight - view.clientHeight - 1)
          )
            return false;
          from = view.scrollTop;
          goal = undefined;
          view.style.scrollSnapType = 'none';
          return true;
        },
        move: (distance) => void (view.scrollTop = from - distance),
        end(speed) {
          const way = turnAfter((view.scrollTop - from) / view.clientHeight, speed);
          turnTo(Math.round(from / view.clientHeight) + Math.sign(way));
        },
      });
      return () => {
        listeners.abort();
        stopDrags();
      };
    }, [scroll]);
  },
};
