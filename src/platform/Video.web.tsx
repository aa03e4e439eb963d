import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';

import { later } from './missingFiles.web';
import type { VideoProps } from './Video.types';

/** The browser's own element: the video kit's browser version doesn't tell when a video may not start. */
export function Video(props: VideoProps) {
  const { ref, uri, fit, isPaused, isMuted, isLooping, onSize, onProgress, onEnd, onBuffer, onRefused } = props;
  const video = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({ seekTo: (time) => void (video.current!.currentTime = time) }));
  const report = useEffectEvent((failure: DOMException) => {
    if (failure.name === 'NotAllowedError') onRefused?.();
  });
  const play = useEffectEvent(() => {
    const element = video.current!;
    if (isPaused) element.pause();
    else element.play().catch((failure) => report(failure));
  });
  useEffect(() => {
    video.current!.volume = 0.9;
    play();
  }, [uri, isPaused]);

  /** A video that the line has cut off goes on where it was. */
  const tries = useRef(0);
  const goOn = useEffectEvent(() => {
    const element = video.current;
    if (!element?.error) return;
    const { currentTime } = element;
    element.load();
    element.currentTime = currentTime;
    play();
  });
  useEffect(() => {
    const element = video.current!;
    const tryLater = () => later(tries.current++, () => goOn());
    element.addEventListener('error', tryLater);
    return () => element.removeEventListener('error', tryLater);
  }, []);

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
      onPlaying={() => {
        tries.current = 0;
        onBuffer?.(false);
      }}
    />
  );
}

const fill = { display: 'block', width: '100%', height: '100%' };
