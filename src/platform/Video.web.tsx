import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';

import type { VideoProps } from './Video.types';

/** The browser's own element: the video kit's browser version doesn't tell when a video may not start. */
export function Video(props: VideoProps) {
  const { ref, uri, fit, isPaused, isMuted, isLooping, onSize, onProgress, onEnd, onBuffer, onRefused } = props;
  const video = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({ seekTo: (time) => void (video.current!.currentTime = time) }));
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
      loop={isLooping}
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
