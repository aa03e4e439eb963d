import { useLayoutEffect, useRef } from 'react';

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
  const opensKeyboard = matchMedia('(pointer: coarse)').matches && before?.matches('input, textarea');
  if (!before || opensKeyboard) return () => undefined;
  return () => {
    focused()?.blur();
    giveBack(before);
  };
}
