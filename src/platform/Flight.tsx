import { useEffect, useImperativeHandle, useState } from 'react';
import { Animated, Easing } from 'react-native';

import type { FlightProps } from './Flight.types';

/** A view that drifts across the screen. The native driver runs the animation, without JavaScript for each frame. */
export function Flight({ ref, distance, style, children }: FlightProps) {
  const [translateX] = useState(() => new Animated.Value(0));
  useEffect(() => () => translateX.stopAnimation(), [translateX]);
  useImperativeHandle(ref, () => ({
    start(duration) {
      translateX.stopAnimation();
      translateX.setValue(0);
      const flight = { toValue: -distance, duration, easing: Easing.linear, useNativeDriver: true };
      Animated.timing(translateX, flight).start(({ finished }) => finished && translateX.setValue(0));
    },
  }));
  return <Animated.View style={[style, { transform: [{ translateX }] }]}>{children}</Animated.View>;
}
