import { oneSound } from './oneSound';

const userActs = ['pointerup', 'keydown'];

/** The browser's own element: the audio kit's browser version doesn't tell when a sound may not start. */
export const audio = oneSound((uri, loop, onEnd) => {
  const element = new Audio(uri);
  element.volume = 0.9;
  element.loop = loop;
  element.onended = () => onEnd(false);
  element.onerror = fail;
  let isWanted = false;

  const stopWaiting = () => userActs.forEach((act) => document.removeEventListener(act, play));

  /** The browser fetches a sound before it is played. A failure only matters to somebody who wants to hear it. */
  function fail() {
    if (!isWanted) return;
    pause();
    onEnd(true);
  }

  function play() {
    stopWaiting();
    isWanted = true;
    // After a failure the browser only fetches it again when told to.
    if (element.error) element.load();
    element.play().catch(({ name }: DOMException) => {
      // No sound may begin before the user has tapped or typed.
      if (name === 'NotAllowedError') userActs.forEach((act) => document.addEventListener(act, play));
      // "AbortError": it was paused meanwhile.
      else if (name !== 'AbortError') fail();
    });
  }

  function pause() {
    isWanted = false;
    stopWaiting();
    element.pause();
  }

  return {
    play,
    pause,
    release() {
      pause();
      // Ends its download.
      element.onerror = null;
      element.removeAttribute('src');
      element.load();
    },
  };
});
