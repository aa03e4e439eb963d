import type { BackKey } from './contracts';

/**
 * The app keeps one entry of its own on top of the page's history. The browser's Back button takes
 * that entry away, which is how a press is noticed; a handled press puts it back, and one that nobody
 * handles goes on to the page before.
 */
const guard = 'quillet-back';

let listeners: ((byEscape?: boolean) => boolean)[] = [];

function isGuarded() {
  return window.history.state === guard;
}

/** Browsers skip entries that a page adds before it has been touched, so the first touch adds it. */
function putGuard() {
  if (!isGuarded()) window.history.pushState(guard, '');
}

const askListeners = (byEscape?: boolean) => [...listeners].reverse().some((listener) => listener(byEscape));

function answerPress() {
  if (isGuarded()) return;
  if (askListeners()) window.history.forward();
  else window.history.back();
}

/** Escape means the same, but it also ends what somebody is composing, a character in Chinese. */
function answerEscape({ key, isComposing, keyCode, repeat }: KeyboardEvent) {
  if (key === 'Escape' && !isComposing && keyCode !== 229 && !repeat) askListeners(true);
}

window.addEventListener('pointerup', putGuard, true);
window.addEventListener('keyup', putGuard, true);
window.addEventListener('popstate', answerPress);
// Text fields keep their keys to themselves.
window.addEventListener('keydown', answerEscape, true);

/** For an app that has ended: the next press leaves the page. */
export function leaveHistory() {
  listeners = [];
}

export const backKey: BackKey = {
  available: true,
  addListener(listener) {
    // Wrapped, so that a function added twice is two listeners.
    const entry = (byEscape?: boolean) => listener(byEscape);
    listeners = [...listeners, entry];
    return () => {
      listeners = listeners.filter((each) => each !== entry);
    };
  },
};
