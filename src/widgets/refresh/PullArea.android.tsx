import { useMemo, useSyncExternalStore } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { type PullAreaProps, stretch } from './PullArea.types';

/** Shorter than the way after which a list takes the finger for itself. */
const SLOP = 6;

/** Lists of Android stop at their top: from there a finger that goes down pulls the whole list. */
export function PullArea({ motion, ...view }: PullAreaProps) {
  const isAtTop = useSyncExternalStore(motion.subscribe, () => motion.isAtTop);
  const pull = useMemo(
    () =>
      Gesture.Pan()
        .enabled(isAtTop)
        .activeOffsetY(SLOP)
        .failOffsetY(-SLOP)
        .failOffsetX([-SLOP, SLOP])
        .onUpdate(({ translationY }) => motion.follow(stretch(translationY)))
        .onFinalize(motion.release),
    [isAtTop, motion],
  );
  return (
    <GestureDetector gesture={pull}>
      <View collapsable={false} {...view} />
    </GestureDetector>
  );
}
