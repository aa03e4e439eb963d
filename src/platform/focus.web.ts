import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';

/**
 * The props of a view that can be tapped without removing the focus from a text field. Browsers would move the focus
 * and close the keyboard before they handle the tap.
 */
export const keepFocus: object = {
  onMouseDown(press: MouseEvent) {
    if (!(press.target as Element).matches('input, textarea')) press.preventDefault();
  },
};

/** The number of frames within which a screen that is shown again becomes visible. */
const FRAMES = 20;

/**
 * Restores the focus to a view as soon as the view is visible and can be focused again, unless another element has
 * received the focus by then.
 */
function giveBack(view: HTMLElement, hadFrame: boolean, frames = FRAMES) {
  if (document.activeElement !== document.body || !view.isConnected) return;
  view.focus({ preventScroll: true });
  if (document.activeElement === view) {
    if (!hadFrame) hideFrame(view);
  } else if (frames > 0) requestAnimationFrame(() => giveBack(view, hadFrame, frames - 1));
}

/**
 * Hides the focus ring of a view until the next key is pressed. Browsers draw a ring around the focused view if the
 * last input was a key, such as Enter in a form, even if the user had pressed the view by touch or mouse.
 * `focusVisible: false` does the same, but only in newer browsers.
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

/** Whether the user's last input on this page was a key of a physical keyboard. */
let isByKeys = false;
const options = { capture: true, passive: true };
document.addEventListener(
  'keydown',
  ({ target }) => (isByKeys = !(usesFingers.matches && isField(target as Element))),
  options,
);
document.addEventListener('pointerdown', () => (isByKeys = false), options);

const focused = () => document.activeElement as HTMLElement | null;

/** Returns a function that restores the focus to the view that has it now. */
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
  // On touch screens, restoring the focus of a text field would open the keyboard together with the screen.
  if (usesFingers.matches && isField(focused())) return () => undefined;
  const giveFocusBack = noteFocus();
  return () => {
    // If the user has changed tabs with a tab button, the focus stays on this button. After the Escape key or a link
    // within a page, the focus is restored.
    if (isTab && !focused()?.closest('[role="tabpanel"]')) return;
    focused()?.blur();
    giveFocusBack();
  };
}

/**
 * Returns the props of the title of a new screen, or of the whole screen. It receives the focus if the user navigates
 * by keyboard, so that a screen reader reads it. Touch and mouse don't change the focus.
 */
export function useArrival(isWanted: () => boolean): object {
  const ref = useRef<HTMLElement>(null);
  const arrive = useEffectEvent(() => {
    const view = ref.current;
    // If the view is the whole screen, the title inside may already have the focus.
    if (!view || view.contains(focused()) || !isWanted()) return;
    view.tabIndex = -1;
    // The view isn't interactive, so it needs no focus ring.
    view.style.outline = 'none';
    view.focus({ preventScroll: true });
  });
  useEffect(() => {
    if (!isByKeys) return;
    // Waits for a frame, so that the previous screen can store its focus first.
    const frame = requestAnimationFrame(() => arrive());
    return () => cancelAnimationFrame(frame);
  }, []);
  return { ref };
}

export const isOnButton = () => !usesFingers.matches && (focused()?.matches('[role="button"]') ?? false);
