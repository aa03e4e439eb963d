/**
 * A view that can be dragged and pinched, with the native gesture recognisers of phones. Browsers use
 * `GestureArea.web.tsx`.
 */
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
    // Phones recognise a drag earlier than a pinch, and a small view receives only one of the two touches. Without this
    // two-finger pan, the view would follow that touch.
    const twoFingers = Gesture.Pan().enabled(canPinch).minPointers(2).minDistance(0);
    return Gesture.Race(pan, Gesture.Simultaneous(spread, twoFingers));
  }, [canDrag, canPinch, drag, endDrag, pinch, endPinch]);

  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} {...view} onLayout={({ nativeEvent }) => onBox?.(nativeEvent.layout)} />
    </GestureDetector>
  );
}
