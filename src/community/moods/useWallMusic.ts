import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { audio } from '@/platform/audio';

/** The pause before a tune is repeated, in milliseconds. */
const PAUSE = 300;

/** Repeats a tune while it is wanted and the screen is visible. The tune always starts from its beginning. */
export function useWallMusic(address: string, isWanted: boolean, onFail: () => void): void {
  const reportFailure = useEffectEvent(onFail);
  const isInFront = useIsFocused();
  useEffect(() => {
    if (!isWanted || !isInFront) return;
    let pause: ReturnType<typeof setTimeout>;
    const tune = audio.open(address, {
      onStop(hasFailed) {
        if (hasFailed) reportFailure();
        else pause = setTimeout(() => tune.play(), PAUSE);
      },
    });
    tune.play();
    return () => {
      clearTimeout(pause);
      tune.release();
    };
  }, [address, isWanted, isInFront]);
}
