import { useEffect, useEffectEvent, useRef } from 'react';

import type { VideoProps } from './Video.types';

/** The browser's own element: the video kit's browser version doesn't tell when a video may not start. */
export function Video({ uri, fit, isPaused, isMuted, onSize, onProgress, onEnd, onBuffer, onRefused }: VideoProps) {
  const video = useRef<HTMLVideoElement>(null);
  const report = useEffectEvent((failure: DOMException) => {
    if (failure.name === 'NotAllowedError') onRefused?.();
  });
  useEffect(() => {
    const element = video.current!;
    element.volume = 0.9;
    if (isPaused) element.pause();
    else element.play().catch((failure) => report(failure));
  }, [uri, isPaused]);

  return (
    <video
      ref={video}
      src={uri}
      playsInline
      muted={isMuted}
      style={{ ...fill, objectFit: fit }}
      onLoadedMetadata={({ currentTarget }) =>
        onSize?.({ width: currentTarget.videoWidth, height: currentTarget.videoHeight })
      }
      onTimeUpdate={({ currentTarget }) => onProgress?.(currentTarget.currentTime, currentTarget.duration)}
      onEnded={onEnd}
      onWaiting={() => onBuffer?.(true)}
      onPlaying={() => onBuffer?.(false)}
    />
  );
}

const fill = { display: 'block', width: '100%', height: '100%' };
