import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { libraryName } from './photoLibrary';
import type { VideoProps } from './Video.types';

/** A video that fills its place, without controls. */
export function Video(props: VideoProps) {
  const { ref, uri, fit, isPaused, isMuted = false, isLooping = false, onSize, onProgress, onEnd, onBuffer } = props;
  const player = useVideoPlayer(libraryName(uri) ?? uri, (created) => {
    created.volume = 0.9;
    created.timeUpdateEventInterval = 0.25;
  });
  const hasEnded = useRef(false);
  useEffect(() => {
    if (isPaused) player.pause();
    else if (hasEnded.current) player.replay();
    else player.play();
    hasEnded.current = false;
  }, [player, isPaused]);
  useEffect(() => {
    Object.assign(player, { muted: isMuted, loop: isLooping });
  }, [player, isMuted, isLooping]);
  useImperativeHandle(ref, () => ({ seekTo: (time) => void Object.assign(player, { currentTime: time }) }), [player]);

  useEventListener(player, 'timeUpdate', ({ currentTime }) => onProgress?.(currentTime, player.duration));
  useEventListener(player, 'statusChange', ({ status }) => onBuffer?.(status === 'loading'));
  useEventListener(player, 'playToEnd', () => {
    hasEnded.current = true;
    onEnd?.();
  });
  // A video that was taken upright says the size of its recording, which lies on its side; its frames stand.
  useEventListener(player, 'sourceLoad', async () => {
    if (!onSize || uri.startsWith('http')) return;
    const [frame] = await player.generateThumbnailsAsync(0).catch(() => []);
    if (frame) onSize({ width: frame.width, height: frame.height });
  });

  // On Android only this surface can grow and shrink with the view.
  return (
    <VideoView player={player} contentFit={fit} nativeControls={false} surfaceType="textureView" style={styles.video} />
  );
}

const styles = StyleSheet.create({ video: { width: '100%', height: '100%' } });
