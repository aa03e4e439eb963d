import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Loading } from '@/kit/Loading';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import emblem from '~assets/images/publish_loading.png';

/** The emblem consists of twelve strokes. Each step of the animation rotates it by one stroke. */
const strokes = 12;
const strokeTime = 151;

/** The progress while the origin of the pictures is being recorded. */
export function MintingProgress() {
  const [percent, setPercent] = useState(0);
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const turning = Animated.timing(turn, {
      toValue: 1,
      duration: strokes * strokeTime,
      easing: (time) => Math.floor(time * strokes) / strokes,
      useNativeDriver: true,
    });
    const loop = Animated.loop(turning);
    loop.start();
    return () => loop.stop();
  }, [turn]);

  const width = Screen.width - 60;
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <View style={styles.box}>
      <Animated.Image source={emblem} style={[styles.emblem, { transform: [{ rotate }] }]} />
      <Text style={styles.percent}>{percent}%</Text>
      <View style={[styles.track, { width }]}>
        <Loading
          mode="progress-bar"
          width={width}
          style={styles.bar}
          onUpdate={(part) => setPercent(Math.round(100 * Math.min(part, 0.99)))}
        />
      </View>
      <Text style={styles.text}>铸造中...</Text>
    </View>
  );
}

const bright = { fontWeight: '500', color: Colors.goldenYellow } as const;

const styles = StyleSheet.create({
  box: { alignItems: 'center', paddingTop: 100 },
  emblem: { width: 250, height: 250 },
  percent: { position: 'absolute', top: 210, fontSize: 24, ...bright },
  track: { height: 20, marginTop: 40, borderRadius: 8, overflow: 'hidden', backgroundColor: '#221F0C' },
  bar: { height: 20 },
  text: { marginTop: 20, fontSize: 20, ...bright },
});
