import { StyleSheet, View } from 'react-native';

import { DashedLine } from '@/kit/DashedLine';

interface Props {
  /** Points on the screen. */
  width: number;
  height: number;
  /** What the view around is scaled by: the lines stay as thin as elsewhere. */
  shrunkBy?: number;
  color?: string;
  opacity?: number;
}

/** One line across the middle of a box and one down. */
export function GuideLines({ width, height, shrunkBy = 1, color, opacity }: Props) {
  return (
    <View pointerEvents="none" style={[styles.box, { width, height, opacity, transform: [{ scale: 1 / shrunkBy }] }]}>
      <DashedLine width={width} color={color} style={[styles.line, { top: height / 2 - 1 }]} />
      <DashedLine vertical height={height} color={color} style={[styles.line, { left: width / 2 - 1 }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { position: 'absolute', left: 0, top: 0, transformOrigin: 'top left' },
  line: { position: 'absolute' },
});
