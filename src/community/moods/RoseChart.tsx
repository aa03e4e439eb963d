import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import type { MoodShare } from '@/api/moods';
import { Text } from '@/kit/Text';
import { Theme } from '@/theme/Theme';

import { moodColor } from './look';

const INNER = 20;
const OUTER = 150;

/** Returns the SVG path of a petal. `from` and `to` are fractions of the circle, clockwise from the top. */
function petal(from: number, to: number, radius: number): string {
  const at = (part: number, distance: number) => {
    const angle = 2 * Math.PI * part;
    return `${(distance * Math.sin(angle)).toFixed(2)} ${(-distance * Math.cos(angle)).toFixed(2)}`;
  };
  // An SVG arc can't end where it starts, so a single petal doesn't close the circle completely.
  const end = Math.min(to, from + 0.9999);
  const isLarge = end - from > 0.5 ? 1 : 0;
  return `M${at(from, INNER)}L${at(from, radius)}A${radius} ${radius} 0 ${isLarge} 1 ${at(end, radius)}
    L${at(end, INNER)}A${INNER} ${INNER} 0 ${isLarge} 0 ${at(from, INNER)}Z`;
}

/**
 * A rose chart with a petal for each kind of mood. The more moods of a kind there are, the longer is its petal. A tap
 * on a petal shows the number.
 */
export function RoseChart({ shares }: { shares: MoodShare[] }) {
  const shown = shares.filter(({ count }) => count > 0);
  const [tapped, setTapped] = useState<number>();
  const most = Math.max(...shown.map(({ count }) => count));
  const total = shown.reduce((sum, { count }) => sum + count, 0);
  const told = shown.find(({ current_mood: kind }) => kind === tapped);
  return (
    <View style={styles.chart}>
      <Svg width={2 * OUTER} height={2 * OUTER} viewBox={`${-OUTER} ${-OUTER} ${2 * OUTER} ${2 * OUTER}`}>
        {shown.map(({ current_mood: kind, count }, index) => (
          <Path
            key={kind}
            d={petal(index / shown.length, (index + 1) / shown.length, INNER + (OUTER - INNER) * (count / most))}
            fill={moodColor(kind)}
            stroke={Theme.background}
            strokeWidth={2}
            opacity={tapped && tapped !== kind ? 0.5 : 1}
            onPress={() => setTapped(kind === tapped ? undefined : kind)}
          />
        ))}
      </Svg>
      <Text style={styles.told}>
        {told && `${told.current_mood_text} : ${told.count} (${((100 * told.count) / total).toFixed(2)}%)`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { height: 380, alignItems: 'center', justifyContent: 'center' },
  told: { height: 24, marginTop: 14, fontSize: 15, color: Theme.common.fontColor },
});
