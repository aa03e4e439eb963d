import { useMemo } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { isSecondTap } from '@/kit/quickTaps';

import type { SlideAreaProps } from './SlideArea.types';

/** A view that detects horizontal drags and taps. Vertical drags scroll the panel around it. */
export function SlideArea({ listener, disabled, ...view }: SlideAreaProps) {
  const gesture = useMemo(() => {
    const slide = Gesture.Pan()
      .activeOffsetX([-3, 3])
      .failOffsetY([-10, 10])
      .onBegin(({ x }) => listener.take(x))
      .onUpdate(({ x }) => listener.move(x))
      // Also called when the phone cancels the touch, so that the current value is kept.
      .onEnd(() => listener.drop());
    const tap = Gesture.Tap().onStart(({ x, absoluteX, absoluteY }) => {
      if (!isSecondTap({ x: absoluteX, y: absoluteY })) listener.tap(x);
    });
    return Gesture.Race(slide.enabled(!disabled), tap.enabled(!disabled));
  }, [listener, disabled]);
  return (
    <GestureDetector gesture={gesture}>
      <View {...view} />
    </GestureDetector>
  );
}
