import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { appState } from './appState';
import { libraryName } from './photoLibrary';
import type { VideoProps } from './Video.types';
import { bufferOptions, firstFrame } from './videoStill';

/** A video that fills its place, without controls. */
export function Video(props: VideoProps) {
  const { ref, uri, fit, isPaused, isMuted = false, isLooping = false, onSize, onProgress, onEnd, onBuffer } = props;
  const player = useVideoPlayer(libraryName(uri) ?? uri, (created) => {
    created.volume = 0.9;
    created.bufferOptions = bufferOptions;
    // Without its sound it leaves the music of other apps alone.
    created.audioMixingMode = 'auto';
  });
  useEffect(() => {
    // Android goes on telling the time of a video that stands still.
    const timeUpdateEventInterval = isPaused ? 0 : 0.25;
    Object.assign(player, { muted: isMuted, loop: isLooping, timeUpdateEventInterval });
  }, [player, isMuted, isLooping, isPaused]);
  /** The player stays at its end until it is put elsewhere. */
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
  // Phones stop a video when the app is left, and don't let it go on afterwards.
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
  // A video that was taken upright says the size of its recording, which lies on its side; its frames stand.
  useEventListener(player, 'sourceLoad', async () => {
    if (!onSize || uri.startsWith('http')) return;
    const frame = await firstFrame(player, uri).catch(() => undefined);
    if (frame) onSize({ width: frame.width, height: frame.height });
    frame?.release();
  });

  // On Android only this surface can grow and shrink with the view.
  return (
    <VideoView player={player} contentFit={fit} nativeControls={false} surfaceType="textureView" style={styles.video} />
  );
}

const styles = StyleSheet.create({ video: { width: '100%', height: '100%' } });
