import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';

import { oneSound } from './oneSound';

export const audio = oneSound((uri, loop, onEnd, isWithVideo) => {
  // Other apps pause their music while this app plays a sound. A video has already requested that, and requesting the
  // audio focus again would stop the video: on Android when the sound starts, on iOS when it pauses.
  const mode = {
    interruptionMode: isWithVideo ? 'mixWithOthers' : 'doNotMix',
    // Sounds also play while the phone is muted, as videos do.
    playsInSilentMode: true,
  } as const;
  /**
   * The player is created by the first `play`, because a player downloads its sound immediately, and phones can't have
   * many players.
   */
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
      // Pauses the sound before returning to its beginning, because Android would otherwise continue to play from
      // there.
      pause();
      void made.seekTo(0);
      onEnd(false);
    });
    return made;
  }

  function release() {
    pause();
    // Without `remove`, the phone would keep the player and continue its sound.
    player?.remove();
    player?.release();
    player = undefined;
    hasFailed = false;
  }

  return {
    play() {
      // A player that has failed never plays again, so a new one is created.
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
