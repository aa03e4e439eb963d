/*
 * Turns a long press followed by a drag into calls to the listener: the start as a position within
 * the view, the moves as distances from that start.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { type DragAreaProps, HOLD } from './DragArea.types';

/** A view whose content can be dragged after the finger has rested on it briefly. */
export function DragArea({ listener, style, children }: DragAreaProps) {
  // The finalize callback also runs if the gesture fails before it activates, so `drop` can come
  // without a `take`.
  const gesture = useMemo(
    () =>
      Gesture.Pan()
        .maxPointers(1)
        .activateAfterLongPress(HOLD)
        .onStart(({ x, y }) => listener.take({ x, y }))
        .onUpdate(({ translationX, translationY }) => listener.move({ x: translationX, y: translationY }))
        .onFinalize(() => listener.drop()),
    [listener],
  );
  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} style={style}>
        {children}
      </View>
    </GestureDetector>
  );
}
