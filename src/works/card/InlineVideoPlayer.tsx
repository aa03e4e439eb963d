/*
 * Plays a work's video inside a scrolling list and moves between a poster, playing, paused and
 * ended. Each scroll event of the list makes the component measure its own frame, and `follow`
 * turns the position into a status. The module variable `playingId` is the claim that all
 * instances share: a video takes it when it scrolls into sight and gives it back when it leaves,
 * ends or unmounts. Taps change the status directly, without consulting the claim. The full-screen
 * button opens a separate player above the page or hands over to `showDetail`.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { WorksImage, WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { PrivateOverlay } from '@/kit/PrivateOverlay';
import { useAppEvent } from '@/kit/useAppEvent';
import { placeOf } from '@/platform/placeOf';
import { Video } from '@/platform/Video';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { MyImage } from '@/widgets/MyImage';
import { PlayMark } from '@/widgets/PlayMark';
import { VideoPlayer } from '@/widgets/VideoPlayer';

import { CardTouchable } from './CardTouchable';
import { thumbnail } from './thumbnail';

interface Props {
  width: number;
  height: number;
  video: WorksImage;
  item: WorksRecord;
  type?: 'detail';
  filter?: string;
  selectedTag?: { name: string };
  showDetail?: (works: WorksRecord) => void;
}

/** In the state "poster", only the video's preview picture is rendered, without a video player. */
type Status = 'poster' | 'playing' | 'paused' | 'ended';

/**
 * The id of the work whose video plays because it was scrolled into view. Only one such video plays at a time in the
 * whole app.
 */
let playingId: number | undefined;

/**
 * A video in a list. It plays automatically while it is visible, at first without sound. A tap pauses or resumes it.
 */
export function InlineVideoPlayer({ width, height, video, item, type, filter, selectedTag, showDetail }: Props) {
  // Measured on scrolling and on enlarging. The view is marked `collapsable={false}`, since
  // Android may otherwise leave it out of the native tree, where it couldn't be measured.
  const frame = useRef<View>(null);
  // On a detail page the video starts without a scroll event, and starting this way doesn't set
  // `playingId`.
  const [status, setStatus] = useState<Status>(type === 'detail' ? 'playing' : 'poster');
  const [isMuted, setMuted] = useState(true);
  // Starts as true so that the spinner shows until the player reports its buffering state.
  const [isWaiting, setWaiting] = useState(true);
  // A fraction from 0 to 1 that sets the width of the progress bar. It is rounded to hundredths,
  // so 7.46 of 30 seconds give 0.25, and repeated equal values cause no new render.
  const [progress, setProgress] = useState(0);
  // Pauses the player while another page covers this one. The status stays as it is, so playback
  // goes on when the user returns.
  const isInFront = useIsFocused();
  /** Whether the list was left after its last scroll event. */
  const isLeft = useRef(false);

  // The id is compared first because videos out of sight call this too and must not release
  // another video's claim.
  function letOthersPlay() {
    if (playingId === item.id) playingId = undefined;
  }
  // As an effect event, it sees the current `item` even though the effect below has no
  // dependencies and cleans up only on unmounting.
  const leave = useEffectEvent(letOthersPlay);
  useEffect(() => () => leave(), []);

  /**
   * Called when the list has scrolled. `top` and `bottom` are the positions of the video's edges on the screen, in
   * points.
   */
  function follow(top: number, bottom: number) {
    // Tolerates just under 20 points hidden at the top and 50 at the bottom. With a navigation bar
    // of 88 and a content height of 700, a video from 70 to 740 is in sight: 90 > 88 and 690 <
    // 700.
    const isInSight = top + 20 > Screen.navBarHeight && bottom - 50 < Screen.contentHeight;
    if (isInSight) {
      // Also returns if this video holds the claim itself. A video paused by a tap keeps its
      // claim, so scrolling a little doesn't restart it.
      if (playingId !== undefined) return;
      playingId = item.id;
      setStatus('playing');
      return;
    }
    letOthersPlay();
    // True once the video is wholly above the screen or more than its own height below it. On a
    // screen of 800 points, a video 200 high is far away at a top of 1001 but not at 900. Going
    // back to the poster unmounts the player, while a nearer video is merely paused.
    const isFarAway = bottom < 0 || top - height > Screen.height;
    if (isFarAway) setStatus('poster');
    else if (status === 'playing') setStatus('paused');
  }

  // The name must match the one the list emits, including the trailing hyphen if no tag is
  // selected. Apart from 'stop-video', the offset's value isn't used, because the position is
  // measured afresh.
  useAppEvent(`works-list-scroll-${filter}-${selectedTag?.name ?? ''}`, (offset) => {
    isLeft.current = offset === 'stop-video';
    if (isLeft.current) {
      letOthersPlay();
      // The updater form works on the latest status. A paused or ended video keeps its player and
      // its position.
      setStatus((latest) => (latest === 'playing' ? 'poster' : latest));
      return;
    }
    frame.current?.measureInWindow((_x, top, _width, shown) => {
      // Browsers call this with a delay, in which the user can leave the list.
      if (!isLeft.current) follow(top, top + shown);
    });
  });

  // Gives up the claim so that the next scroll event can start a video. The progress is set to 1
  // because the last report may come shortly before the end.
  function end() {
    letOthersPlay();
    setStatus('ended');
    setProgress(1);
  }

  // Pauses the inline video first so that two players don't run at once. In the list with the
  // filter 'videos', `showDetail` takes over and no player is opened here. Otherwise the frame's
  // place is awaited before the overlay appears, as the player needs it as its `startOffset`.
  async function enlarge() {
    if (status === 'playing') setStatus('paused');
    if (filter === 'videos') {
      showDetail?.(item);
      return;
    }
    const startOffset = await placeOf(frame.current!);
    const player = (
      <PrivateOverlay unless={item.public}>
        <VideoPlayer video={{ ...video, uri: video.video! }} width={width} height={height} startOffset={startOffset} />
      </PrivateOverlay>
    );
    Siblings.show(player, { backgroundColor: 'transparent' });
  }

  // `isMuted` is the value before the tap in both lines. Turning the sound on therefore calls
  // `requestAudioFocus(true)`, and muting calls it with false.
  function toggleSound() {
    Tools.requestAudioFocus(isMuted);
    setMuted(!isMuted);
  }

  // A tap on a poster, a paused or an ended video sets 'playing', and a tap on a playing one sets
  // 'paused'.
  const isPlaying = status === 'playing';
  return (
    <View ref={frame} collapsable={false} style={{ width, height }}>
      <CardTouchable
        aria-label={isPlaying ? '暂停' : '播放'}
        style={StyleSheet.absoluteFill}
        onPress={() => setStatus(isPlaying ? 'paused' : 'playing')}
      >
        {video.image && <MyImage source={{ uri: thumbnail(video.image, 800, 600) }} style={StyleSheet.absoluteFill} />}
        {status !== 'poster' && (
          <View style={StyleSheet.absoluteFill}>
            <Video
              uri={video.video!}
              fit="cover"
              isPaused={!isPlaying || !isInFront}
              isShown={isInFront}
              isMuted={isMuted}
              onProgress={(time, duration) => duration > 0 && setProgress(Math.round((100 * time) / duration) / 100)}
              onBuffer={setWaiting}
              onEnd={end}
              onRefused={() => setStatus('paused')}
            />
          </View>
        )}
        <View style={styles.middle} pointerEvents="none">
          {!isPlaying && <PlayMark />}
          {isPlaying && isWaiting && <ActivityIndicator size="large" color="#ffffff90" />}
        </View>
      </CardTouchable>
      <View style={[styles.progress, { width: width * progress }]} />
      <CardTouchable
        aria-label={isMuted ? '打开声音' : '静音'}
        style={[styles.control, styles.sound]}
        onPress={toggleSound}
      >
        <Icons.Ionicons name={isMuted ? 'ios-volume-off' : 'ios-volume-up'} size={20} color="#fff" />
      </CardTouchable>
      <CardTouchable aria-label="全屏播放" style={[styles.control, styles.enlarge]} onPress={enlarge}>
        <Icons.Ionicons name="ios-expand" size={20} color="#fff" />
      </CardTouchable>
    </View>
  );
}

/**
 * The two round buttons are 32 wide. `enlarge` covers 10 to 42 points from the right edge and
 * `sound` starts at 50, which leaves a gap of 8.
 */
const styles = StyleSheet.create({
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  progress: { position: 'absolute', left: 0, bottom: 0, height: 1, backgroundColor: '#fafafaee' },
  control: {
    position: 'absolute',
    bottom: 8,
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#00000060',
  },
  sound: { right: 50 },
  enlarge: { right: 10 },
});
