import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';

import { libraryName } from './photoLibrary';
import type { VideoProps } from './Video.types';

/** A video that fills its place, without controls. */
export function Video({ uri, fit, isPaused, onSize, onProgress, onEnd }: VideoProps) {
  const player = useVideoPlayer(libraryName(uri) ?? uri, (created) => {
    created.volume = 0.9;
    created.timeUpdateEventInterval = 0.25;
  });
  useEffect(() => {
    if (isPaused) player.pause();
    else player.play();
  }, [player, isPaused]);

  useEventListener(player, 'timeUpdate', ({ currentTime }) => onProgress?.(currentTime, player.duration));
  useEventListener(player, 'playToEnd', () => onEnd?.());
  // A video that was taken upright says the size of its recording, which lies on its side; its frames stand.
  useEventListener(player, 'sourceLoad', async () => {
    if (!onSize || uri.startsWith('http')) return;
    const [frame] = await player.generateThumbnailsAsync(0).catch(() => []);
    if (frame) onSize({ width: frame.width, height: frame.height });
  });

  // On Android only this surface can grow and shrink with the view.
  return <VideoView player={player} contentFit={fit} nativeControls={false} surfaceType="textureView" style={styles.video} />;
}

const styles = StyleSheet.create({ video: { width: '100%', height: '100%' } });
