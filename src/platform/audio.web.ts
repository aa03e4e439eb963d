import { oneSound } from './oneSound';

const userActs = ['pointerup', 'keydown'];

/** The browser's own element: the audio kit's browser version doesn't tell when a sound may not start. */
export const audio = oneSound((uri, loop, onEnd) => {
  const element = new Audio(uri);
  element.volume = 0.9;
  element.loop = loop;
  element.onended = onEnd;
  element.onerror = onEnd;

  const stopWaiting = () => userActs.forEach((act) => document.removeEventListener(act, play));

  function play() {
    stopWaiting();
    element.play().catch(({ name }: DOMException) => {
      // No sound may begin before the user has tapped or typed.
      if (name === 'NotAllowedError') userActs.forEach((act) => document.addEventListener(act, play));
    });
  }

  function pause() {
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
