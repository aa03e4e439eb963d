import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';

import { oneSound } from './oneSound';

export const audio = oneSound((uri, loop, onEnd, isWithVideo) => {
  // Music of other apps makes room for ours. A video has seen to that by itself, and a second claim to the speaker would
  // stop it: on Android when the sound begins, on iPhones when it pauses.
  const mode = {
    interruptionMode: isWithVideo ? 'mixWithOthers' : 'doNotMix',
    // As videos do.
    playsInSilentMode: true,
  } as const;
  /** Made when it is to be heard: it fetches the sound at once, and phones can't have many. */
  let player: AudioPlayer | undefined;
  let isWanted = false;

  function pause() {
    isWanted = false;
    player?.pause();
  }

  function makePlayer() {
    const made = createAudioPlayer({ uri }, { keepAudioSessionActive: isWithVideo });
    made.volume = 0.9;
    made.loop = loop;
    made.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
      if (!didJustFinish && !error) return;
      // Paused first: Android would go on from the new place.
      pause();
      void made.seekTo(0);
      onEnd();
    });
    return made;
  }

  return {
    play() {
      isWanted = true;
      player ??= makePlayer();
      const start = () => isWanted && player?.play();
      setAudioModeAsync(mode).then(start, start);
    },
    pause,
    release() {
      pause();
      // The phone only forgets a player that is removed: it would sound on.
      player?.remove();
      player?.release();
      player = undefined;
    },
  };
});
