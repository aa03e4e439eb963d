/** Pulls past the top of the lists in a view, by finger, mouse and wheel. Browsers report none of them. */
import { isFree, takeMouseDrags } from '@/platform/pointers.web';

import { stretch } from './PullArea.types';
import type { RefreshMotion } from './RefreshMotion';

type Motion = Pick<RefreshMotion, 'follow' | 'release'>;

/** Nothing between the touched element and the view can scroll up. */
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
        // The first move decides. A list or pager that has taken the finger lets nobody else have it.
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

/** A wheel is let go when it hasn't turned for this long. */
const WHEEL_PAUSE = 150;

/**
 * Turning on at the top pulls, if the turning began there: who only wheels back to the top stops
 * there. A wheel gives much way for little effort, so the list resists more the farther it is pulled.
 */
function watchWheel(view: HTMLElement, { follow, release }: Motion) {
  let turned: number | null = null;
  let pause: ReturnType<typeof setTimeout> | undefined;

  function end() {
    pause = undefined;
    if (turned) release();
  }
  function turn({ target, deltaX, deltaY, ctrlKey }: WheelEvent) {
    // Two fingers that zoom the page come as a turning wheel too.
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
