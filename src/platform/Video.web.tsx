import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';

import { serveFiles } from './fileServer';
import { isLocal } from './fileStore.web';
import { later } from './later';
import { useWatched } from './useWatched';
import type { VideoProps } from './Video.types';

/** Ends the download. Browsers would continue it while a video is paused, and even after its element was removed. */
function unload(video: HTMLVideoElement) {
  video.removeAttribute('src');
  video.load();
}

/** Draws the picture that `video` shows at the moment, if it has loaded one. */
function copyPicture(video: HTMLVideoElement, still: HTMLCanvasElement) {
  if (video.readyState < video.HAVE_CURRENT_DATA) return;
  Object.assign(still, { width: video.videoWidth, height: video.videoHeight });
  still.getContext('2d')!.drawImage(video, 0, 0);
}

/**
 * Uses a `video` element, because the browser version of expo-video doesn't report when a browser blocks a video
 * (`VideoPlayer.web.tsx`).
 */
export function Video(props: VideoProps) {
  const { ref, uri, fit, isPaused, isShown = true, isMuted, isLooping } = props;
  const { onSize, onProgress, onEnd, onBuffer, onRefused } = props;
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
  /** Where a video continues that the user has left, in seconds. */
  const place = useRef(0);
  /** Covers a video that the user has left with its last picture, until it has loaded again. */
  const still = useRef<HTMLCanvasElement>(null);
  const uncover = () => void (still.current!.width = 0);
  useEffect(() => {
    if (!isShown) return;
    const element = video.current!;
    const cover = still.current!;
    if (!element.src) {
      element.src = uri;
      element.currentTime = place.current;
    }
    return () => {
      place.current = element.currentTime;
      if (cover.isConnected) copyPicture(element, cover);
      unload(element);
    };
  }, [uri, isShown]);
  useEffect(() => {
    video.current!.volume = 0.9;
    play();
  }, [uri, isPaused, isShown]);
  useEffect(() => {
    const element = video.current!;
    return () => unload(element);
  }, []);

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

  const isWatched = useWatched(isShown);
  return (
    <>
      <video
        ref={video}
        src={uri}
        preload={isWatched ? 'auto' : 'metadata'}
        playsInline
        muted={isMuted}
        loop={isLooping}
        style={{ ...fill, objectFit: fit }}
        onLoadedMetadata={({ currentTarget }) =>
          onSize?.({ width: currentTarget.videoWidth, height: currentTarget.videoHeight })
        }
        onTimeUpdate={({ currentTarget }) => {
          // Unloading sets the time to 0.
          if (currentTarget.readyState > 0) onProgress?.(currentTarget.currentTime, currentTarget.duration);
        }}
        onSeeked={uncover}
        onEnded={onEnd}
        onWaiting={() => onBuffer?.(true)}
        onPlaying={({ currentTarget }) => {
          // When a video starts, Chromium loads far ahead until the attribute is set again, even if to the same value.
          currentTarget.setAttribute('preload', currentTarget.preload);
          uncover();
          tries.current = 0;
          onBuffer?.(false);
        }}
      />
      <canvas ref={still} width={0} style={{ ...fill, objectFit: fit, position: 'absolute', top: 0, left: 0 }} />
    </>
  );
}

const fill = { display: 'block', width: '100%', height: '100%' };
