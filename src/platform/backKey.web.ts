import type { BackKey } from './contracts';

/**
 * The state of an extra entry that the app keeps at the top of the browser's history. The Back button removes this
 * entry, which is how the app detects that it was pressed. If a listener handles the press, the entry is restored.
 * Otherwise the browser goes back to the previous page.
 */
const guard = 'quillet-back';

let listeners: ((byEscape?: boolean) => boolean)[] = [];

function isGuarded() {
  return window.history.state === guard;
}

/**
 * Adds the extra history entry after the first touch or key, because browsers skip entries that a page adds before any
 * user interaction.
 */
function putGuard() {
  if (!isGuarded()) window.history.pushState(guard, '');
}

const askListeners = (byEscape?: boolean) => [...listeners].reverse().some((listener) => listener(byEscape));

function answerPress() {
  if (isGuarded()) return;
  if (askListeners()) window.history.forward();
  else window.history.back();
}

const countDialogs = () => document.querySelectorAll('dialog[open]').length;

/**
 * Escape works like the Back button, except while an input method is composing characters: then it only cancels the
 * composition.
 */
function answerEscape(press: KeyboardEvent) {
  const { key, isComposing, keyCode, repeat } = press;
  if (key !== 'Escape' || isComposing || keyCode === 229 || repeat) return;
  const dialogs = countDialogs();
  askListeners(true);
  // If a listener has opened an alert, the browser would close it again because of the same press.
  if (countDialogs() > dialogs) press.preventDefault();
}

window.addEventListener('pointerup', putGuard, true);
window.addEventListener('keyup', putGuard, true);
window.addEventListener('popstate', answerPress);
// Listens in the capture phase, because react-native-web's text fields stop the propagation of key events.
window.addEventListener('keydown', answerEscape, true);

/** Called when the user has quit the app, so that the next press of the Back button leaves the page. */
export function leaveHistory() {
  listeners = [];
}

export const backKey: BackKey = {
  available: true,
  addListener(listener) {
    // Wraps the listener, so that a function that is added twice counts as two listeners.
    const entry = (byEscape?: boolean) => listener(byEscape);
    listeners = [...listeners, entry];
    return () => {
      listeners = listeners.filter((each) => each !== entry);
    };
  },
};
