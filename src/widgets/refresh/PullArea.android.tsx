import { useMemo, useSyncExternalStore } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { type PullAreaProps, stretch } from './PullArea.types';

/**
 * The distance in points at which a pull is recognised. It must be shorter than the distance at which the list itself
 * starts to scroll.
 */
const SLOP = 6;

/**
 * On Android, lists can't be scrolled beyond their top. So a separate gesture pulls the list down when it is at the
 * top.
 */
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
