import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';

import { serveFiles } from './fileServer';
import { isLocal } from './fileStore.web';
import { later } from './later';
import type { VideoProps } from './Video.types';

/**
 * Uses a `video` element, because the browser version of expo-video doesn't report when a browser blocks a video
 * (`VideoPlayer.web.tsx`).
 */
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

  /** How often the video was reloaded after a network error. Each time it continues at the same position. */
  const tries = useRef(0);
  const goOn = useEffectEvent(async () => {
    if (isLocal(uri)) await serveFiles();
    const element = video.current;
    if (!element?.error) return;
    const { currentTime } = element;
    element.load();
    element.currentTime = currentTime;
    play();
  });
  useEffect(() => {
    const element = video.current!;
    const tryLater = () => later(tries.current++, () => void goOn());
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
