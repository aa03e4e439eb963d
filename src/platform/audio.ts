import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

import { oneSound } from './oneSound';

export const audio = oneSound((uri, loop, onEnd, isWithVideo) => {
  // Music of other apps makes room for ours. A video has seen to that by itself, and a second claim to the speaker would
  // stop it: on Android when the sound begins, on iPhones when it pauses.
  const mode = {
    interruptionMode: isWithVideo ? 'mixWithOthers' : 'doNotMix',
    // As videos do.
    playsInSilentMode: true,
  } as const;
  const player = createAudioPlayer({ uri }, { keepAudioSessionActive: isWithVideo });
  player.volume = 0.9;
  player.loop = loop;
  let isWanted = false;
  function pause() {
    isWanted = false;
    player.pause();
  }
  player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
    if (!didJustFinish && !error) return;
    // Paused first: Android would go on from the new place.
    pause();
    void player.seekTo(0);
    onEnd();
  });
  return {
    play() {
      isWanted = true;
      const start = () => isWanted && player.play();
      setAudioModeAsync(mode).then(start, start);
    },
    pause,
    release() {
      // The phone only forgets a player that is removed: it would sound on.
      pause();
      player.remove();
      player.release();
    },
  };
});
