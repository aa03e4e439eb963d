import type { Ref } from 'react';

import type { PictureSize } from './contracts';

export interface VideoHandle {
  /** In seconds from the beginning. */
  seekTo(time: number): void;
}

export interface VideoProps {
  ref?: Ref<VideoHandle>;
  /** A file, a video of the phone's library or a web address. */
  uri: string;
  /** Shown whole, or filling its place and cropped. */
  fit: 'contain' | 'cover';
  /** It plays as soon as it can otherwise, with sound. After its end it begins anew. */
  isPaused?: boolean;
  isMuted?: boolean;
  /** It begins anew by itself, without an end. */
  isLooping?: boolean;
  /** The size in which the video is to be shown. Phones don't tell it for web addresses. */
  onSize?: (size: PictureSize) => void;
  /** Both in seconds. */
  onProgress?: (time: number, duration: number) => void;
  onEnd?: () => void;
  /** It waits for data, or has gone on. */
  onBuffer?: (isWaiting: boolean) => void;
  /** The browser lets no sound begin before the user has tapped. The video waits to be paused and played again. */
  onRefused?: () => void;
}
