import type { Ref } from 'react';

import type { PictureSize } from './contracts';

export interface VideoHandle {
  /** Seeks to a time in seconds from the beginning. */
  seekTo(time: number): void;
}

export interface VideoProps {
  ref?: Ref<VideoHandle>;
  /** The address of a file, a video in the device's photo library or a web address. */
  uri: string;
  /** `contain` shows the whole video, `cover` fills the container and crops the video. */
  fit: 'contain' | 'cover';
  /**
   * By default, the video plays as soon as it has loaded, with sound. A paused video continues where it was, or
   * restarts if it had ended.
   */
  isPaused?: boolean;
  /**
   * Whether the user can see the video, true by default. Otherwise only its beginning is loaded in advance, or nothing
   * more if the user has left it. It then continues where it was.
   */
  isShown?: boolean;
  isMuted?: boolean;
  /** The video restarts automatically at its end, and `onEnd` isn't called. */
  isLooping?: boolean;
  /** Called with the size in which the video should be displayed. Phones don't report it for web addresses. */
  onSize?: (size: PictureSize) => void;
  /** Called with the current time and the duration, both in seconds. */
  onProgress?: (time: number, duration: number) => void;
  onEnd?: () => void;
  /**
   * Called with true when the video stops to load data, on phones also when it has failed, and with false when it
   * continues.
   */
  onBuffer?: (isWaiting: boolean) => void;
  /**
   * Called if the video stands still although it isn't paused: the browser allows sound only after the user has tapped,
   * the phone has stopped the video for a call or an alarm, or couldn't load it in several attempts. To try again, set
   * `isPaused` to true and then to false.
   */
  onRefused?: () => void;
}
