import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

import { audio } from '@/platform/audio';
import type { Sound, SoundOptions } from '@/platform/contracts';
import { toast } from '@/services/tools/feedback';

export const cannotBePlayed = '音乐无法播放';

interface Props extends SoundOptions {
  uri: string;
  isPaused: boolean;
  /** The music has started without a tap, as in the video feed, so the user isn't told if it can't be played. */
  isAutomatic?: boolean;
}

/**
 * Plays music without visible controls, as long as the screen that contains this component is visible. If the music
 * can't be played, the user sees a toast. Set `isPaused` in the callback `onStop`:
 *
 *     {music && <MusicPlayer uri={music.file_path} isPaused={isPaused} loop onStop={() => setPaused(true)} />}
 */
export function MusicPlayer({ uri, isPaused, isAutomatic, loop, isWithVideo, onStop }: Props) {
  const isHeard = useIsFocused() && !isPaused;
  const sound = useRef<Sound>(undefined);
  const reportStop = useEffectEvent((hasFailed: boolean) => {
    if (hasFailed && !isAutomatic) toast(cannotBePlayed);
    onStop?.(hasFailed);
  });

  useEffect(() => {
    const opened = audio.open(uri, { loop, isWithVideo, onStop: (hasFailed) => reportStop(hasFailed) });
    sound.current = opened;
    return opened.release;
  }, [uri, loop, isWithVideo]);

  useEffect(() => {
    if (isHeard) sound.current!.play();
    else sound.current!.pause();
  }, [uri, loop, isWithVideo, isHeard]);

  return null;
}
