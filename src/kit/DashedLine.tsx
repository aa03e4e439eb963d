import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

interface Props {
  /** Draws a vertical line that is `height` points long, instead of a horizontal line that is `width` points long. */
  vertical?: boolean;
  height?: number;
  width?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

const THICKNESS = 3;

/** The guide line that editors show through the centre of a picture or a component. */
export function DashedLine({ vertical, height, width, color = 'white', style }: Props) {
  const size = vertical ? { width: THICKNESS, height } : { width, height: THICKNESS };
  return (
    <View style={[styles.box, size, style]}>
      <View style={[styles.dashes, vertical ? styles.upright : styles.level, { borderColor: color }]} />
    </View>
  );
}

// The box clips three sides of the border, because on phones earlier versions of React Native drew dashed borders only
// if all four sides had one. Version 0.86 also draws single sides (`RCTBorderDrawing.m`, `BorderDrawable.kt`).
const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  dashes: { position: 'absolute', borderWidth: 1, borderStyle: 'dashed' },
  upright: { top: -1, bottom: -1, left: 1, width: 10 },
  level: { left: -1, right: -1, top: 1, height: 10 },
});
