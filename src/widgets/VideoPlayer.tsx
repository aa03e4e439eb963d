import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Touchable } from '@/kit/Touchable';
import type { PictureSize } from '@/platform/contracts';
import { orientation } from '@/platform/orientation';
import { besideColumn, system } from '@/platform/system';
import { Video } from '@/platform/Video';
import { deviceTools } from '@/services/tools/device';

import { useTurningScreen } from './useTurningScreen';

interface Props extends PictureSize {
  /** The video. Its `width` and `height` are those of the video, not of the thumbnail. */
  video: PictureSize & { uri: string };
  /**
   * The position of the thumbnail in the app, in points. The props `width` and `height` are the size of the thumbnail.
   */
  startOffset: { x: number; y: number };
}

/**
 * Returns the position of the video at full size. On phones it always fills the width of the screen, and is cropped if
 * it would be higher than the screen. In browsers and on tablets, the app can be much lower than a phone, so there the
 * video gets narrower instead.
 */
function placeOn(frame: PictureSize, video: PictureSize) {
  const height = Math.min(frame.height, (frame.width * video.height) / video.width);
  const isPhone = !system.isBrowser && besideColumn() === 0;
  const width = isPhone ? frame.width : Math.min(frame.width, (height * video.width) / video.height);
  return { left: (frame.width - width) / 2, top: (frame.height - height) / 2, width, height };
}

/** Pauses the sound of other apps as long as the player is mounted. */
function useAudioFocus() {
  useEffect(() => {
    deviceTools.requestAudioFocus(true);
    return () => void deviceTools.requestAudioFocus(false);
  }, []);
}

/** Returns the animated progress of the opening animation, from 0 (the size of the thumbnail) to 1 (full size). */
function useGrowth() {
  const [growth] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(growth, { toValue: 1, duration: 400, delay: 300, useNativeDriver: false }).start();
    return () => growth.stopAnimation();
  }, [growth]);
  return growth;
}

/**
 * A full-screen video player that opens with an animation from the video's thumbnail. A tap plays the animation
 * backwards and closes the player. The overlay needs a transparent mask:
 *
 *     Siblings.show(<VideoPlayer video={video} {...thumbnail} />, { backgroundColor: 'transparent' });
 */
export function VideoPlayer({ video, width, height, startOffset }: Props) {
  const close = useCloseOverlay();
  const frame = useTurningScreen(true);
  const growth = useGrowth();
  const [size, setSize] = useState<PictureSize>(video);
  const [progress, setProgress] = useState(0);
  const [isRefused, setRefused] = useState(false);
  useAudioFocus();

  const isLandscape = frame.width > frame.height;
  const goal = placeOn(frame, size);
  const from = (start: number, end: number) => growth.interpolate({ inputRange: [0, 1], outputRange: [start, end] });

  function hide() {
    // In landscape, the screen must return to portrait before the animation starts.
    if (isLandscape) orientation.lockToPortrait();
    const shrinking = Animated.timing(growth, {
      toValue: 0,
      duration: 500,
      delay: isLandscape ? 300 : 0,
      useNativeDriver: false,
    });
    shrinking.start(({ finished }) => finished && close());
  }

  const ground = growth.interpolate({ inputRange: [0, 1], outputRange: ['#00000000', '#000000ff'] });
  return (
    <Animated.View style={[frame, { backgroundColor: ground }]}>
      <Touchable accessible={false} style={StyleSheet.absoluteFill} onPress={hide} />
      <Animated.View
        style={[
          styles.video,
          {
            left: from(startOffset.x, goal.left),
            top: from(startOffset.y, goal.top),
            width: from(width, goal.width),
            height: from(height, goal.height),
          },
        ]}
      >
        <Video
          uri={video.uri}
          fit={isLandscape ? 'contain' : 'cover'}
          isPaused={isRefused}
          onSize={setSize}
          onProgress={(time, duration) => duration > 0 && setProgress(Math.round((100 * time) / duration) / 100)}
          onEnd={() => setProgress(1)}
          onRefused={() => setRefused(true)}
        />
        <View style={[styles.progress, { width: goal.width * progress }]} />
        <Touchable
          aria-label={isRefused ? '播放' : '关闭'}
          style={styles.taps}
          onPress={() => (isRefused ? setRefused(false) : hide())}
        >
          {isRefused && <Icons.Ionicons name="ios-play" size={60} color="#ffffff99" />}
        </Touchable>
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  video: { position: 'absolute', overflow: 'hidden' },
  progress: { position: 'absolute', left: 0, bottom: 0, height: 1, backgroundColor: '#fafafaee' },
  taps: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
