/** Detects pulls beyond the top of a list by touch, mouse and wheel. Browsers have no events for them. */
import { isFree, takeMouseDrags } from '@/platform/pointers.web';

import { stretch } from './PullArea.types';
import type { RefreshMotion } from './RefreshMotion';

type Motion = Pick<RefreshMotion, 'follow' | 'release'>;

/** Returns whether none of the elements from the touched one up to `view` can be scrolled up. */
function isAtTop(touched: EventTarget | null, view: HTMLElement): boolean {
  for (let node = touched as Element | null; node && node !== view; node = node.parentElement) {
    if (node.scrollTop > 0) return false;
  }
  return true;
}

export function watchPulls(view: HTMLElement, motion: Motion): () => void {
  const stops = [watchFinger(view, motion), watchMouse(view, motion), watchWheel(view, motion)];
  return () => stops.forEach((stop) => stop());
}

function watchFinger(view: HTMLElement, { follow, release }: Motion) {
  const listeners = new AbortController();
  const { signal } = listeners;
  let start: Touch | null = null;
  let isPulling = false;

  view.addEventListener(
    'touchstart',
    ({ touches, target }) => {
      if (isPulling) release();
      isPulling = false;
      start = touches.length === 1 && isAtTop(target, view) && isFree(target, view, 'y') ? touches[0] : null;
    },
    { signal, passive: true },
  );
  view.addEventListener(
    'touchmove',
    (event) => {
      if (!start) return;
      const { clientX, clientY } = event.touches[0];
      const down = clientY - start.clientY;
      if (!isPulling) {
        // The first movement determines whether this is a pull. If a list or pager has already started to scroll, the
        // browser doesn't allow scripts to handle the touch.
        if (down <= Math.abs(clientX - start.clientX) || !event.cancelable || event.defaultPrevented) {
          start = null;
          return;
        }
        isPulling = true;
      }
      event.preventDefault();
      follow(stretch(down));
    },
    { signal, passive: false },
  );
  function end() {
    if (isPulling) release();
    isPulling = false;
    start = null;
  }
  view.addEventListener('touchend', end, { signal });
  view.addEventListener('touchcancel', end, { signal });
  return () => listeners.abort();
}

function watchMouse(view: HTMLElement, { follow, release }: Motion) {
  return takeMouseDrags(view, {
    axis: 'y',
    begin: (direction, touched) => direction > 0 && isAtTop(touched, view),
    move: (distance) => follow(stretch(distance)),
    end: release,
  });
}

/** The wheel counts as released after this time without movement, in milliseconds. */
const WHEEL_PAUSE = 150;

/**
 * Detects pulls by wheel or trackpad. A pull must begin when the list is already at its top, so that scrolling back to
 * the top doesn't refresh the list. Wheels cover long distances with little effort, so the resistance increases with
 * the distance.
 */
function watchWheel(view: HTMLElement, { follow, release }: Motion) {
  let turned: number | null = null;
  let pause: ReturnType<typeof setTimeout> | undefined;

  function end() {
    pause = undefined;
    if (turned) release();
  }
  function turn({ target, deltaX, deltaY, ctrlKey }: WheelEvent) {
    // Browsers also report a pinch on a trackpad as a wheel event, with the control key pressed.
    if (ctrlKey) return;
    if (pause === undefined) turned = isAtTop(target, view) && -deltaY > Math.abs(deltaX) ? 0 : null;
    clearTimeout(pause);
    pause = setTimeout(end, WHEEL_PAUSE);
    if (turned === null) return;
    turned = Math.max(turned - deltaY, 0);
    follow(-120 * (1 - Math.exp(-turned / 400)));
  }
  view.addEventListener('wheel', turn, { passive: true });
  return () => {
    clearTimeout(pause);
    view.removeEventListener('wheel', turn);
  };
}
