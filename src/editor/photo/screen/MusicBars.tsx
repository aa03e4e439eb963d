import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

const height = 10;
const swing = 5;

const move = (value: Animated.Value, toValue: number, easing: (time: number) => number) =>
  Animated.timing(value, { toValue, duration: 300, easing, useNativeDriver: true });

/** Four animated bars, which move up and down while music plays. */
export function MusicBars({ isPlaying }: { isPlaying: boolean }) {
  const [place] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isPlaying) return;
    const dance = Animated.loop(
      Animated.sequence([move(place, swing, Easing.in(Easing.ease)), move(place, 0, Easing.ease)]),
    );
    dance.start();
    return () => dance.stop();
  }, [isPlaying, place]);

  const opposite = Animated.subtract(swing, place);
  return (
    <View style={styles.bars}>
      {[place, opposite, place, opposite].map((translateY, bar) => (
        <Animated.View key={bar} style={[styles.bar, { transform: [{ translateY }] }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { flexDirection: 'row', gap: 2, height, overflow: 'hidden' },
  bar: { width: 2, height, borderRadius: 1, backgroundColor: '#FED714' },
});
