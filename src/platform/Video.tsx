import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { appState } from './appState';
import { libraryName } from './photoLibrary';
import type { VideoProps } from './Video.types';
import { bufferOptions, firstFrame } from './videoStill';

/** A video without controls that fills its container. */
export function Video(props: VideoProps) {
  const { ref, uri, fit, isPaused, isMuted = false, isLooping = false, onSize, onProgress, onEnd, onBuffer } = props;
  const player = useVideoPlayer(libraryName(uri) ?? uri, (created) => {
    created.volume = 0.9;
    created.bufferOptions = bufferOptions;
    // Lets other apps continue to play music while the video is muted.
    created.audioMixingMode = 'auto';
  });
  useEffect(() => {
    // Disables time updates while the video is paused, because Android would continue to send them
    // (`IntervalUpdateClock.kt`).
    const timeUpdateEventInterval = isPaused ? 0 : 0.25;
    Object.assign(player, { muted: isMuted, loop: isLooping, timeUpdateEventInterval });
  }, [player, isMuted, isLooping, isPaused]);
  /** Whether the video has ended. The player then stays at the end until `seekTo` or `replay` is called. */
  const isAtEnd = useRef(false);
  useEffect(() => {
    if (isPaused) return player.pause();
    if (isAtEnd.current) player.replay();
    else player.play();
    isAtEnd.current = false;
  }, [player, isPaused]);
  const seekTo = (time: number) => {
    isAtEnd.current = false;
    Object.assign(player, { currentTime: time });
  };
  useImperativeHandle(ref, () => ({ seekTo }));
  // Phones pause a video when the app goes to the background, and don't resume it when the app returns.
  const goOn = useEffectEvent(() => {
    if (!isPaused && !isAtEnd.current) player.play();
  });
  useEffect(() => appState.onChange((state) => state === 'active' && goOn()), []);

  useEventListener(player, 'timeUpdate', ({ currentTime }) => onProgress?.(currentTime, player.duration));
  useEventListener(player, 'statusChange', ({ status }) => onBuffer?.(status === 'loading'));
  useEventListener(player, 'playToEnd', () => {
    if (isLooping) return;
    isAtEnd.current = true;
    onEnd?.();
  });
  // For a video recorded in portrait, phones report the landscape size of the recording. Its frames have the correct
  // orientation.
  useEventListener(player, 'sourceLoad', async () => {
    if (!onSize || uri.startsWith('http')) return;
    const frame = await firstFrame(player, uri).catch(() => undefined);
    if (frame) onSize({ width: frame.width, height: frame.height });
    frame?.release();
  });

  // On Android, only a `TextureView` can resize together with the view.
  return (
    <VideoView player={player} contentFit={fit} nativeControls={false} surfaceType="textureView" style={styles.video} />
  );
}

const styles = StyleSheet.create({ video: { width: '100%', height: '100%' } });
