import type { AudioControl, Sound } from './contracts';

/**
 * Creates the player of a sound on this platform. `onEnd` is called when the sound has ended, unless it loops, and with
 * `hasFailed` if it can't be played.
 */
type OpenPlayer = (uri: string, loop: boolean, onEnd: (hasFailed: boolean) => void, isWithVideo: boolean) => Sound;

/** Creates the audio control, which plays one sound at a time: the one that has started last. */
export function oneSound(openPlayer: OpenPlayer): AudioControl {
  /** Stops the sound that is playing now. */
  let stopHeard: (() => void) | undefined;

  return {
    open(uri, { loop = false, isWithVideo = false, onStop } = {}) {
      const end = (hasFailed: boolean) => {
        leave();
        onStop?.(hasFailed);
      };
      const player = openPlayer(uri, loop, end, isWithVideo);
      const stop = () => {
        player.pause();
        onStop?.(false);
      };
      const leave = () => {
        if (stopHeard === stop) stopHeard = undefined;
      };
      return {
        play() {
          if (stopHeard !== stop) stopHeard?.();
          stopHeard = stop;
          player.play();
        },
        pause() {
          leave();
          player.pause();
        },
        release() {
          leave();
          player.release();
        },
      };
    },
  };
}
