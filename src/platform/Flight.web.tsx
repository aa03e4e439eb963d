import { useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';

import type { FlightProps } from './Flight.types';

/** A view that drifts across the screen. The browser runs the animation, without JavaScript for each frame. */
export function Flight({ ref, distance, style, children }: FlightProps) {
  const view = useRef<View>(null);
  const flight = useRef<Animation>(undefined);
  useImperativeHandle(ref, () => ({
    start(duration) {
      flight.current?.cancel();
      const element = view.current as unknown as HTMLElement;
      flight.current = element.animate({ transform: ['none', `translateX(${-distance}px)`] }, duration);
    },
  }));
  return (
    <View ref={view} style={style}>
      {children}
    </View>
  );
}
