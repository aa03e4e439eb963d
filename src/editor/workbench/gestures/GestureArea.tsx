/** A view that is dragged and pinched, by the phone's gesture recognisers. */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { useStableCallback } from '../useStableCallback';
import type { GestureAreaProps } from './GestureArea.types';

export function GestureArea({ onDrag, onDragEnd, onPinch, onPinchEnd, onBox, ...view }: GestureAreaProps) {
  const [canDrag, canPinch] = [onDrag !== undefined, onPinch !== undefined];
  const drag = useStableCallback((x: number, y: number) => onDrag?.({ x, y }));
  const endDrag = useStableCallback(() => onDragEnd?.());
  const pinch = useStableCallback((scale: number) => onPinch?.(scale));
  const endPinch = useStableCallback(() => onPinchEnd?.());

  const gesture = useMemo(() => {
    const pan = Gesture.Pan()
      .enabled(canDrag)
      .maxPointers(1)
      .onUpdate(({ translationX, translationY }) => drag(translationX, translationY))
      .onEnd(endDrag);
    const spread = Gesture.Pinch()
      .enabled(canPinch)
      .onUpdate(({ scale }) => pinch(scale))
      .onEnd(endPinch);
    // Phones tell a drag sooner than a pinch, and a small view feels only one of the two fingers: it would follow that.
    const twoFingers = Gesture.Pan().enabled(canPinch).minPointers(2).minDistance(0);
    return Gesture.Race(pan, Gesture.Simultaneous(spread, twoFingers));
  }, [canDrag, canPinch, drag, endDrag, pinch, endPinch]);

  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} {...view} onLayout={({ nativeEvent }) => onBox?.(nativeEvent.layout)} />
    </GestureDetector>
  );
}
