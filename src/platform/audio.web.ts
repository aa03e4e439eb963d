import { oneSound } from './oneSound';

const userActs = ['pointerup', 'keydown'];
const visibility = 'visibilitychange';

/**
 * Uses an `Audio` element, because the browser version of expo-audio doesn't report when a browser blocks a sound
 * (`AudioPlayer.web.ts`).
 */
export const audio = oneSound((uri, loop, onEnd) => {
  const element = new Audio(uri);
  // As on phones, the first `play` starts the download. Most works are looked at without their music.
  element.preload = 'none';
  element.volume = 0.9;
  element.loop = loop;
  element.onended = () => {
    pause();
    onEnd(false);
  };
  element.onerror = fail;
  let isWanted = false;

  const waitFor = (events: string[]) => events.forEach((event) => document.addEventListener(event, play));
  const stopWaiting = () => [...userActs, visibility].forEach((event) => document.removeEventListener(event, play));

  /** A paused sound may still be loading. A failure is only reported if the sound should be playing. */
  function fail() {
    if (!isWanted) return;
    pause();
    onEnd(true);
  }

  function play() {
    stopWaiting();
    isWanted = true;
    // As on phones, sounds pause while the app is in the background.
    waitFor([visibility]);
    if (document.hidden) return element.pause();
    // After an error, browsers load a sound again only when `load` is called.
    if (element.error) element.load();
    element.play().catch(({ name }: DOMException) => {
      // Browsers don't allow sound before the user has tapped or typed, so the sound starts then.
      if (name === 'NotAllowedError') waitFor(userActs);
      // "AbortError" means that the sound was paused before it could start.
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
      // Removes the address of the sound, which stops its download.
      element.onerror = null;
      element.removeAttribute('src');
      element.load();
    },
  };
});
