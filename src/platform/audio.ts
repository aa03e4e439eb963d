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
  let hasFailed = false;

  function pause() {
    isWanted = false;
    player?.pause();
  }

  function makePlayer() {
    const made = createAudioPlayer({ uri }, { keepAudioSessionActive: isWithVideo });
    made.volume = 0.9;
    made.loop = loop;
    made.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
      if (error && !hasFailed) {
        hasFailed = true;
        pause();
        onEnd(true);
      }
      if (!didJustFinish) return;
      // Paused first: Android would go on from the new place.
      pause();
      void made.seekTo(0);
      onEnd(false);
    });
    return made;
  }

  function release() {
    pause();
    // The phone only forgets a player that is removed: it would sound on.
    player?.remove();
    player?.release();
    player = undefined;
    hasFailed = false;
  }

  return {
    play() {
      // A player that has failed never plays again.
      if (hasFailed) release();
      isWanted = true;
      player ??= makePlayer();
      const start = () => isWanted && player?.play();
      setAudioModeAsync(mode).then(start, start);
    },
    pause,
    release,
  };
});
