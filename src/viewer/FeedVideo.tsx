import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksImage } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { RetriedImage } from '@/platform/RetriedImage';
import { Video } from '@/platform/Video';
import type { VideoHandle } from '@/platform/Video.types';
import { deviceTools } from '@/services/tools/device';
import { Screen } from '@/theme/Screen';
import { SliderTrack } from '@/widgets/slider/SliderTrack';
import { tilePicture } from '@/works/card/thumbnail';

interface Props {
  video: WorksImage;
  /**
   * Whether the user has scrolled to the video. It then starts, and pauses when the user scrolls on or opens another
   * screen. After they return from there, it stays paused until they tap it.
   */
  isShown: boolean;
  onDoublePress: () => void;
  onLongPress: () => void;
  /** Called when the user starts and stops dragging the slider, so that the feed can disable its own scrolling. */
  onSlide: (isSliding: boolean) => void;
}

const formatTime = (seconds: number) => `${Math.round(seconds)}秒`;

/** A full-screen video. Its preview picture is shown until the video has loaded. */
export function FeedVideo({ video, isShown, onDoublePress, onLongPress, onSlide }: Props) {
  const player = useRef<VideoHandle>(null);
  const [playback, setPlayback] = useState({ isShown, isPaused: !isShown });
  const setPaused = (isPaused: boolean) => setPlayback({ isShown, isPaused });
  const { isPaused } = playback;
  const isInFront = useIsFocused();
  if (playback.isShown !== isShown) setPaused(!isShown);
  else if (!isInFront && !isPaused) setPaused(true);
  const [{ time, duration }, setProgress] = useState({ time: 0, duration: 0 });

  useAppEvent('on-app-state', (state) => state === 'background' && setPaused(true));
  useEffect(() => {
    if (!isShown || !isInFront) return;
    deviceTools.requestAudioFocus(true);
    return () => void deviceTools.requestAudioFocus(false);
  }, [isShown, isInFront]);

  function seek(to: number) {
    if (!duration) return;
    player.current?.seekTo(to);
    setProgress({ time: to, duration });
  }
  function slide(place: number) {
    onSlide(true);
    setPaused(true);
    seek(place * duration);
  }
  function letGo() {
    onSlide(false);
    setPaused(false);
  }
  return (
    <View style={styles.page}>
      <RetriedImage source={{ uri: tilePicture(video.image) }} resizeMode="contain" style={styles.media} />
      <RetriedImage source={{ uri: video.mediumThumb }} resizeMode="contain" style={styles.media} />
      <View style={styles.media}>
        <Video
          ref={player}
          uri={video.video!}
          fit="contain"
          isPaused={isPaused}
          isShown={isShown && isInFront}
          isMuted={isPaused}
          isLooping
          onProgress={(now, length) => setProgress({ time: now, duration: length || 0 })}
          onRefused={() => setPaused(true)}
        />
      </View>
      <Touchable
        aria-label={isPaused ? '播放' : '暂停'}
        style={styles.taps}
        // A tap is reported late, because it could become a double tap. By then the user may have scrolled on.
        onPress={() => isShown && setPaused(!isPaused)}
        onDoublePress={onDoublePress}
        onLongPress={onLongPress}
      >
        {isPaused && <Icons.Ionicons name="ios-play" size={60} color="#ffffff99" />}
      </Touchable>
      <View style={styles.slider}>
        <SliderTrack
          isFine
          label="进度"
          place={duration ? Math.min(time / duration, 1) : 0}
          value={formatTime(time)}
          onMove={slide}
          onRelease={letGo}
          onStep={(direction) => seek(Math.min(Math.max(time + direction, 0), duration))}
        />
      </View>
    </View>
  );
}

const foot = Screen.isIPhoneX ? 50 : 40;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000' },
  media: { position: 'absolute', top: 0, left: 0, right: 0, bottom: foot },
  taps: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: foot,
    alignItems: 'center',
    justifyContent: 'center',
  },
  slider: { position: 'absolute', left: 0, right: 0, bottom: foot - 20, height: 40 },
});
