import { useMemo } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { isSecondTap } from '@/kit/quickTaps';

import type { SlideAreaProps } from './SlideArea.types';

/** A view along which a finger slides, or taps; one that moves up or down scrolls the panel instead. */
export function SlideArea({ listener, disabled, ...view }: SlideAreaProps) {
  const gesture = useMemo(() => {
    const slide = Gesture.Pan()
      .activeOffsetX([-3, 3])
      .failOffsetY([-10, 10])
      .onBegin(({ x }) => listener.take(x))
      .onUpdate(({ x }) => listener.move(x))
      // Also when the phone takes the finger away: the value on show is kept.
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
