import type { KeyboardEvent } from 'react';
import { Keyboard } from 'react-native';

import type { KeyboardControl } from './contracts';

/**
 * The visible part of the page. Browsers don't report the keyboard itself, only how much of the page is visible beside
 * it.
 */
const view = window.visualViewport!;

/** The smallest height of a keyboard, in points. If less than this is covered, it is one of the browser's own bars. */
const LEAST_HEIGHT = 50;

/**
 * How long a phone takes to open its keyboard, in milliseconds. If none has appeared by then, the user has a physical
 * keyboard.
 */
const COMING = 500;

const usesFingers = window.matchMedia('(pointer: coarse)');
const usesMouse = window.matchMedia('(pointer: fine)');

const hasFocus = (selector: string) => document.activeElement?.matches(selector) ?? false;

const isWriting = () => hasFocus('input, textarea');

/**
 * The text field in which an input method is composing characters. If the field is removed, `compositionend` isn't
 * fired.
 */
let composing: Node | null = null;
document.addEventListener('compositionstart', ({ target }) => (composing = target as Node));
document.addEventListener('compositionend', () => (composing = null));

export const keyboard: KeyboardControl = {
  onChange(listener) {
    let isOnScreen = false;
    /**
     * Whether a text field has received the focus and its keyboard hasn't been reported as closed since. Needed because
     * `focusout` is also fired for buttons.
     */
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
      // Waits a moment after a text field has lost the focus. The focus may be moving to another field, or with the Tab
      // key to a button beside it.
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
  isWriting,
  callFor: (field) => field?.focus(),
  dismiss: () => Keyboard.dismiss(),
  sendOnEnter: (send) => ({
    onKeyPress(event: KeyboardEvent) {
      const { key, shiftKey, ctrlKey, altKey, metaKey, repeat, nativeEvent } = event;
      if (key !== 'Enter' || shiftKey || ctrlKey || altKey || metaKey || !usesMouse.matches) return;
      // The key may end the composition of an input method. Safari reports it after the composition, and only its code
      // shows what it was for.
      if (nativeEvent.isComposing || nativeEvent.keyCode === 229) return;
      event.preventDefault();
      if (!repeat) send();
    },
  }),
};
