import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';

import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

const end = 98;

/** Returns a simulated progress in percent, which grows more and more slowly and never reaches 100. */
function useProgress(): number {
  const [percent, setPercent] = useState(0);
  useEffect(() => {
    let duration = 400;
    let timer: ReturnType<typeof setTimeout>;
    function step() {
      setPercent((known) => known + 0.6 * (end - known));
      timer = setTimeout(step, duration);
      duration *= 1.1;
    }
    step();
    return () => clearTimeout(timer);
  }, []);
  return percent;
}

const radius = 20;
const around = 2 * Math.PI * radius;

/** A ring that simulates progress, for tasks of unknown duration. */
export function WaitingRing() {
  const percent = useProgress();
  return (
    <View role="progressbar" aria-valuenow={Math.floor(percent)} style={styles.ring}>
      <Svg width={48} height={48} style={styles.circle}>
        <Circle cx={24} cy={24} r={radius} fill="none" stroke="#f0f0f0" strokeOpacity={0.2} strokeWidth={3} />
        <Circle
          cx={24}
          cy={24}
          r={radius}
          fill="none"
          stroke={Colors.goldenYellow}
          strokeWidth={3}
          strokeLinecap="round"
          strokeDasharray={[around]}
          strokeDashoffset={around * (1 - percent / 100)}
        />
      </Svg>
      <Text maxScale={1} style={styles.percent}>{`${Math.floor(percent)}%`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  circle: { position: 'absolute', transform: [{ rotate: '-90deg' }] },
  percent: { fontSize: 10, color: Theme.common.fontColor },
});
