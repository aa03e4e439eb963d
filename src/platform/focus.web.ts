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
function giveBack(view: HTMLElement, hadFrame: boolean, frames = FRAMES) {
  if (document.activeElement !== document.body || !view.isConnected) return;
  view.focus({ preventScroll: true });
  if (document.activeElement === view) {
    if (!hadFrame) hideFrame(view);
  } else if (frames > 0) requestAnimationFrame(() => giveBack(view, hadFrame, frames - 1));
}

/**
 * Browsers draw a frame around the focused view if the last input was a key, such as Enter in a form. A view that was
 * pressed by finger or mouse gets its frame with the next key. `focusVisible: false` does the same in newer browsers only.
 */
function hideFrame(view: HTMLElement) {
  const { outline } = view.style;
  view.style.outline = 'none';
  const restore = new AbortController();
  const show = () => {
    restore.abort();
    view.style.outline = outline;
  };
  for (const event of ['keydown', 'blur']) view.addEventListener(event, show, { signal: restore.signal });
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

/** Answers what gives the focus back to the view that has it now. */
function noteFocus(): () => void {
  const view = focused();
  const hadFrame = view?.matches(':focus-visible') ?? false;
  return () => view && giveBack(view, hadFrame);
}

export function useTakenFocus(isOpen: boolean, _keepsKeyboard?: boolean): object {
  const ref = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const view = ref.current;
    if (!isOpen || !view) return;
    const giveFocusBack = noteFocus();
    if (!view.contains(focused())) view.focus({ preventScroll: true });
    return () => {
      if (view.contains(focused())) focused()?.blur();
      giveFocusBack();
    };
  }, [isOpen]);
  return { ref, tabIndex: -1 };
}

export function keepFocusOfScreen(isTab: boolean): () => void {
  // Nobody wants a keyboard to come up with the screen.
  if (usesFingers.matches && isField(focused())) return () => undefined;
  const giveFocusBack = noteFocus();
  return () => {
    // A tab that was chosen by its button leaves the focus there. Escape and links change tabs from within a page.
    if (isTab && !focused()?.closest('[role="tabpanel"]')) return;
    focused()?.blur();
    giveFocusBack();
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
