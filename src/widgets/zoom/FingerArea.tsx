import { useMemo } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import type { FingerAreaProps, FingerListener } from './FingerArea.types';

/**
 * Whether the pager around a zoomable picture may scroll by itself. On phones, the pager would then take over all
 * touches.
 */
export const letsPagerScroll = false;

function gestureFor(listener: FingerListener) {
  const pan = Gesture.Pan()
    // By default, Android only tracks the last finger. A pinch with two fingers would then push the picture aside.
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
