import { StyleSheet, View } from 'react-native';

import { DashedLine } from '@/kit/DashedLine';

interface Props {
  /** The size of the box on the screen, in points. */
  width: number;
  height: number;
  /** The scale of the surrounding view. The lines compensate for it, so that they always have the same thickness. */
  shrunkBy?: number;
  color?: string;
  opacity?: number;
}

/** A horizontal and a vertical dashed line through the centre of a box. */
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
