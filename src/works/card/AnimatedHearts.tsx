import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';

interface Props {
  /** Called with false when the animation of the hearts has ended. */
  onAnimatedLike?: (isShown: boolean) => void;
}

const SIZE = 50;

/** Returns a random number between `-range` and `range`. */
const anywhere = (range: number) => (2 * Math.random() - 1) * range;

/** Creates the hearts with their random paths. The first heart stays in the centre and grows. */
const scatter = () =>
  Array.from({ length: 2 + Math.floor(5 * Math.random()) }, (_, index) =>
    index === 0
      ? { scale: 6, x: 0, y: 0, turn: 0, fades: { inputRange: [0, 0.5, 0.9, 1], outputRange: [1, 0.8, 0.7, 0] } }
      : {
          scale: 1 + 2 * Math.random(),
          x: anywhere(130),
          y: anywhere(130),
          turn: anywhere(45),
          fades: { inputRange: [0, 0.5, 0.6, 1], outputRange: [1, 0.5, 0, 0] },
        },
  );

/** An animation that is shown when the user likes a work: hearts fly from the centre across the whole parent view. */
export function AnimatedHearts({ onAnimatedLike }: Props) {
  const [hearts] = useState(scatter);
  const [time] = useState(() => new Animated.Value(0));
  const [area, setArea] = useState<{ width: number; height: number }>();

  const finish = useEffectEvent(() => onAnimatedLike?.(false));
  useEffect(() => {
    const flight = Animated.timing(time, { toValue: 1, duration: 1000, delay: 100, useNativeDriver: true });
    flight.start(() => finish());
    return () => flight.stop();
  }, [time]);

  const between = (from: number, to: number) => time.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  return (
    <View
      pointerEvents="none"
      style={styles.area}
      onLayout={({ nativeEvent }) => setArea((known) => known ?? nativeEvent.layout)}
    >
      {area &&
        hearts.map(({ scale, x, y, turn, fades }, index) => (
          <Animated.View
            key={index}
            style={{
              position: 'absolute',
              left: (area.width - SIZE) / 2,
              top: (area.height - SIZE) / 2,
              opacity: time.interpolate(fades),
              transform: [{ scale: between(0, scale) }, { translateX: between(0, x) }, { translateY: between(0, y) }],
            }}
          >
            <Icons.IconFonts
              name="heart"
              size={SIZE}
              color="#ff4a52"
              style={{ transform: [{ rotate: `${turn}deg` }] }}
            />
          </Animated.View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
