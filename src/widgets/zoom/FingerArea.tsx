import { useMemo } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import type { FingerAreaProps, FingerListener } from './FingerArea.types';

/** Whether the pager around the area scrolls by itself as well. Phones would give it the fingers. */
export const letsPagerScroll = false;

function gestureFor(listener: FingerListener) {
  const pan = Gesture.Pan()
    // Android would follow the last finger alone, and two that enlarge a picture would push it aside.
    .averageTouches(true)
    .onBegin(({ x, y }) => listener.touch({ x, y }))
    .onChange(({ changeX, changeY }) => listener.pan(changeX, changeY))
    .onEnd(({ velocityX, velocityY }) => listener.release({ x: velocityX / 1000, y: velocityY / 1000 }));
  const pinch = Gesture.Pinch().onChange(({ scaleChange, focalX, focalY }) =>
    listener.pinch(scaleChange, { x: focalX, y: focalY }),
  );
  return Gesture.Simultaneous(pan, pinch);
}

export function FingerArea({ listener, style, children }: FingerAreaProps) {
  const gesture = useMemo(() => gestureFor(listener), [listener]);
  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} style={style}>
        {children}
      </View>
    </GestureDetector>
  );
}
