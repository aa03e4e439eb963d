import { useEffect, useState } from 'react';
import { Animated, Image, type ImageStyle, type StyleProp } from 'react-native';

import { Screen } from '@/theme/Screen';
import hand from '~assets/images/swipe_hand.png';

const [start, end] = [Screen.width - 100, 50];

/** The animated hand in tips for new users, which swipes across the screen twice. */
export function SwipingHand({ style }: { style: StyleProp<ImageStyle> }) {
  const [x] = useState(() => new Animated.Value(start));
  useEffect(() => {
    const swipe = (delay: number) => Animated.timing(x, { toValue: end, duration: 700, delay, useNativeDriver: true });
    const back = Animated.timing(x, { toValue: start, duration: 0, delay: 300, useNativeDriver: true });
    const motion = Animated.sequence([swipe(1000), back, swipe(300)]);
    motion.start();
    return () => motion.stop();
  }, [x]);
  return (
    <Animated.View style={{ transform: [{ translateX: x }] }}>
      <Image source={hand} style={style} />
    </Animated.View>
  );
}
