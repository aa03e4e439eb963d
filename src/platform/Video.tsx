import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { appState } from './appState';
import { pauses } from './later';
import { network } from './network';
import { libraryName } from './photoLibrary';
import { useWatched } from './useWatched';
import type { VideoProps } from './Video.types';
import { bufferOptions, firstFrame } from './videoStill';

const noFailures = { count: 0, place: 0 };

const isAppInFront = () => appState.current() === 'active';

/** A video without controls that fills its container. Another `uri` starts from its own beginning. */
export const Video = (props: VideoProps) => <Player key={props.uri} {...props} />;

function Player(props: VideoProps) {
  const { ref, uri, fit, isPaused, isShown = true, isMuted = false, isLooping = false } = props;
  const { onSize, onProgress, onEnd, onBuffer, onRefused } = props;
  const source = libraryName(uri) ?? uri;
  const player = useVideoPlayer(source, (created) => {
    created.volume = 0.9;
    // Lets other apps continue to play music while the video is muted.
    created.audioMixingMode = 'auto';
  });
  const isWatched = useWatched(isShown);
  useEffect(() => {
    Object.assign(player, { bufferOptions: isWatched ? bufferOptions.watched : bufferOptions.other });
  }, [player, isWatched]);
  useEffect(() => {
    // Disables time updates while the video is paused, because Android would continue to send them
    // (`IntervalUpdateClock.kt`).
    const timeUpdateEventInterval = isPaused ? 0 : 0.25;
    Object.assign(player, { muted: isMuted, loop: isLooping, timeUpdateEventInterval });
  }, [player, isMuted, isLooping, isPaused]);
  /** Whether the video has ended. The player then stays at the end until `seekTo` or `replay` is called. */
  const isAtEnd = useRef(false);
  /** The current time in seconds. A video that has failed continues there. */
  const place = useRef(0);
  /** Whether the video has failed and hasn't loaded again yet. */
  const isBroken = useRef(false);
  /** How often in a row the video has failed at the same place. */
  const [failures, setFailures] = useState(noFailures);

  /**
   * Loads the video again if it has failed. Until then, its player ignores `play`: Android's is idle, and is only
   * prepared for a new source (`VideoPlayer.kt`); an iPhone's keeps the failed item (`VideoPlayer.swift`). In the
   * background nothing is loaded, because Android would play it there.
   */
  const reload = useEffectEvent(async () => {
    if (player.status !== 'error' || !isAppInFront()) return;
    try {
      await player.replaceAsync(source);
      Object.assign(player, { currentTime: place.current });
    } catch {
      // The component was unmounted in the meantime, which releases the player.
    }
  });

  useEffect(() => {
    if (isPaused) return player.pause();
    if (isAtEnd.current) {
      place.current = 0;
      player.replay();
    } else player.play();
    isAtEnd.current = false;
    void reload();
  }, [player, isPaused]);
  const seekTo = (time: number) => {
    isAtEnd.current = false;
    place.current = time;
    Object.assign(player, { currentTime: time });
  };
  useImperativeHandle(ref, () => ({ seekTo }));

  const tellLoss = useEffectEvent(() => !isPaused && onRefused?.());
  useEffect(() => {
    if (failures.count === 0) return;
    // Players don't report whether a video is missing or only the network is.
    if (failures.count > pauses.length) return void tellLoss();
    const next = setTimeout(() => reload(), 1000 * pauses[failures.count - 1]);
    return () => clearTimeout(next);
  }, [failures]);

  function play() {
    if (!isPaused && !isAtEnd.current && isAppInFront()) player.play();
  }
  const goOn = useEffectEvent(() => {
    setFailures(noFailures);
    play();
    void reload();
  });
  const tellStop = useEffectEvent(() => {
    const isStopped = !player.playing && player.status === 'readyToPlay';
    if (isStopped && !isPaused && !isAtEnd.current && isAppInFront()) onRefused?.();
  });
  useEffect(() => {
    let check: ReturnType<typeof setTimeout>;
    // Phones pause a video with sound for a call or an alarm, and iPhones also when headphones are unplugged, and don't
    // resume it. The event is the same for all other pauses and for buffering. iOS even sends it whenever a video starts
    // again from its beginning (`onPlayedToEnd` in `VideoPlayer.swift`), so the check waits for a second. `isPaused` is a
    // dependency, so that the check after a pause by the user doesn't run once the video continues. An iPhone can resume
    // a video after a declined call, when the play button is already visible.
    const playing = player.addListener('playingChange', ({ isPlaying }) => {
      clearTimeout(check);
      if (!isPlaying) check = setTimeout(() => tellStop(), 1000);
      else if (isPaused) player.pause();
    });
    // Phones also pause a video when the app goes to the background, and don't resume it when the app returns. Android
    // doesn't pause a video that is still loading (`VideoManager.kt`), which would then start in the background.
    const unwatchApp = appState.onChange((state) => {
      clearTimeout(check);
      if (state === 'active') goOn();
      if (state === 'background') player.pause();
    });
    const unwatchNetwork = network.onChange((isConnected) => isConnected && goOn());
    return () => {
      clearTimeout(check);
      playing.remove();
      unwatchApp();
      unwatchNetwork();
    };
  }, [player, isPaused]);

  useEventListener(player, 'timeUpdate', ({ currentTime }) => {
    // Until a failed video has loaded again, Android reports a duration of 0, and then its beginning.
    if (isBroken.current) return;
    place.current = currentTime;
    if (failures.count > 0 && Math.abs(currentTime - failures.place) > 1) setFailures(noFailures);
    onProgress?.(currentTime, player.duration);
  });
  useEventListener(player, 'statusChange', ({ status }) => {
    if (status === 'error') {
      isBroken.current = true;
      setFailures({ count: failures.count + 1, place: place.current });
    } else if (status === 'readyToPlay' && isBroken.current) {
      isBroken.current = false;
      // On iOS, a failure also pauses the player (`VideoPlayerObserver.swift`).
      play();
    }
    onBuffer?.(status === 'loading' || status === 'error');
  });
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
