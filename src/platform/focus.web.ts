import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';

/** Browsers move the focus to whatever is pressed, which closes the keyboard before the press counts. */
export const keepFocus: object = {
  onMouseDown(press: MouseEvent) {
    if (!(press.target as Element).matches('input, textarea')) press.preventDefault();
  },
};

/** In which a screen that comes back begins to be seen. */
const FRAMES = 20;

/** As soon as the view is seen and in reach again, unless somebody else has taken the focus by then. */
function giveBack(view: HTMLElement, frames = FRAMES) {
  if (document.activeElement !== document.body || !view.isConnected) return;
  view.focus({ preventScroll: true });
  if (document.activeElement !== view && frames > 0) requestAnimationFrame(() => giveBack(view, frames - 1));
}

const usesFingers = matchMedia('(pointer: coarse)');
const isField = (element: Element | null) => element?.matches('input, textarea') ?? false;

/** Whether the last thing that somebody did here was done with a key, and not one of a keyboard on the screen. */
let isByKeys = false;
const options = { capture: true, passive: true };
document.addEventListener(
  'keydown',
  ({ target }) => (isByKeys = !(usesFingers.matches && isField(target as Element))),
  options,
);
document.addEventListener('pointerdown', () => (isByKeys = false), options);

const focused = () => document.activeElement as HTMLElement | null;

export function useTakenFocus(isOpen: boolean, _keepsKeyboard?: boolean): object {
  const ref = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const view = ref.current;
    const before = focused();
    if (!isOpen || !view) return;
    if (!view.contains(before)) view.focus({ preventScroll: true });
    return () => {
      if (view.contains(focused())) focused()?.blur();
      if (before) giveBack(before);
    };
  }, [isOpen]);
  return { ref, tabIndex: -1 };
}

export function keepFocusOfScreen(): () => void {
  const before = focused();
  // Nobody wants a keyboard to come up with the screen.
  if (!before || (usesFingers.matches && isField(before))) return () => undefined;
  return () => {
    focused()?.blur();
    giveBack(before);
  };
}

/** Who came by keyboard goes on there, and hears where they are. Fingers and mice leave the focus alone. */
export function useArrival(isWanted: () => boolean): object {
  const ref = useRef<HTMLElement>(null);
  const arrive = useEffectEvent(() => {
    const view = ref.current;
    // What lies in it may be the title.
    if (!view || view.contains(focused()) || !isWanted()) return;
    view.tabIndex = -1;
    // Nothing can be done with it, which needs no frame.
    view.style.outline = 'none';
    view.focus({ preventScroll: true });
  });
  useEffect(() => {
    if (!isByKeys) return;
    // By then the screen below has noted where it was left.
    const frame = requestAnimationFrame(() => arrive());
    return () => cancelAnimationFrame(frame);
  }, []);
  return { ref };
}

export const isOnButton = () => !usesFingers.matches && (focused()?.matches('[role="button"]') ?? false);
