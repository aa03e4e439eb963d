import { createAudioPlayer, setAudioModeAsync } from 'expo-audio';

import { oneSound } from './oneSound';

export const audio = oneSound((uri, loop, onEnd) => {
  // Music of other apps makes room for ours, which iPhones otherwise leave out when they are switched to silent.
  void setAudioModeAsync({ interruptionMode: 'doNotMix', playsInSilentMode: true });
  const player = createAudioPlayer({ uri });
  player.volume = 0.9;
  player.loop = loop;
  player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
    if (!didJustFinish && !error) return;
    // Paused first: Android would go on from the new place.
    player.pause();
    void player.seekTo(0);
    onEnd();
  });
  return {
    play: () => player.play(),
    pause: () => player.pause(),
    release() {
      // The phone only forgets a player that is removed: it would sound on.
      player.pause();
      player.remove();
      player.release();
    },
  };
});
