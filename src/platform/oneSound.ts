import type { AudioControl, Sound } from './contracts';

/**
 * Opens a sound on this machine. `onEnd` is called when it has ended, unless it loops, and with `hasFailed` when it can't be
 * played.
 */
type OpenPlayer = (uri: string, loop: boolean, onEnd: (hasFailed: boolean) => void, isWithVideo: boolean) => Sound;

/** Lets only the sound be heard that has begun last. */
export function oneSound(openPlayer: OpenPlayer): AudioControl {
  /** Stops the sound that is heard now. */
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
