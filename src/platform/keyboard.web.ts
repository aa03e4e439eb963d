import { Keyboard } from 'react-native';

import type { KeyboardControl } from './contracts';

/** Browsers tell only how much of the page is left to see. */
const view = window.visualViewport!;

/** A smaller strip than this is one of the browser's own bars. */
const LEAST_HEIGHT = 50;

/** Time in which a phone brings its keyboard. After that there is none, or one beside the screen. */
const COMING = 500;

const usesFingers = window.matchMedia('(pointer: coarse)');

const hasFocus = (selector: string) => document.activeElement?.matches(selector) ?? false;

const isWriting = () => hasFocus('input, textarea');

/** The field in which letters are being turned into characters. One that is taken away doesn't report the end. */
let composing: Node | null = null;
document.addEventListener('compositionstart', ({ target }) => (composing = target as Node));
document.addEventListener('compositionend', () => (composing = null));

export const keyboard: KeyboardControl = {
  onChange(listener) {
    let isOnScreen = false;
    /** From a field's focus until its keyboard is said to have gone. Buttons lose the focus too. */
    let isWanted = isWriting();
    let waiting: ReturnType<typeof setTimeout>;

    function measure() {
      if (!isWriting()) return;
      const wasOnScreen = isOnScreen;
      isOnScreen = window.innerHeight - view.height * view.scale > LEAST_HEIGHT;
      if (isOnScreen) listener(view.offsetTop + view.height);
      else if (wasOnScreen) listener(null);
    }
    function onFocus() {
      clearTimeout(waiting);
      if (!isWriting()) return;
      isWanted = true;
      if (isOnScreen) return;
      const report = () => isOnScreen || listener(window.innerHeight);
      if (usesFingers.matches) waiting = setTimeout(report, COMING);
      else report();
    }
    function onBlur() {
      clearTimeout(waiting);
      // The focus may be on its way to another field, or by the tab key to a button beside this one.
      waiting = setTimeout(() => {
        if (!isWanted || isWriting() || hasFocus(':focus-visible')) return;
        isWanted = false;
        isOnScreen = false;
        listener(null);
      });
    }

    const listening = new AbortController();
    const options = { signal: listening.signal };
    view.addEventListener('resize', measure, options);
    view.addEventListener('scroll', measure, options);
    document.addEventListener('focusin', onFocus, options);
    document.addEventListener('focusout', onBlur, options);
    return () => {
      listening.abort();
      clearTimeout(waiting);
    };
  },
  isComposing: () => composing?.isConnected ?? false,
  callFor: (field) => field?.focus(),
  dismiss: () => Keyboard.dismiss(),
};
