import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';

import type { TurningImageProps } from './TurningImage.types';

/** An image that rotates. The native driver runs the animation, without JavaScript for each frame. */
export function TurningImage({ source, isTurning, duration, style }: TurningImageProps) {
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isTurning) return;
    const run = () =>
      Animated.timing(turn, { toValue: 1, duration, easing: Easing.linear, useNativeDriver: true }).start(
        ({ finished }) => {
          if (!finished) return;
          turn.setValue(0);
          run();
        },
      );
    run();
    return () => turn.stopAnimation();
  }, [turn, isTurning, duration]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return <Animated.Image source={source} style={[style, { transform: [{ rotate }] }]} />;
}
