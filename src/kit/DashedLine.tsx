import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

interface Props {
  /** An upright line of this `height`; else a level one of this `width`. */
  vertical?: boolean;
  height?: number;
  width?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

const THICKNESS = 3;

/** The guide that editors draw through the middle of a picture or a component. */
export function DashedLine({ vertical, height, width, color = 'white', style }: Props) {
  const size = vertical ? { width: THICKNESS, height } : { width, height: THICKNESS };
  return (
    <View style={[styles.box, size, style]}>
      <View style={[styles.dashes, vertical ? styles.upright : styles.level, { borderColor: color }]} />
    </View>
  );
}

// Phones dash a border only when all four sides have one, so three of them lie outside the box.
const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  dashes: { position: 'absolute', borderWidth: 1, borderStyle: 'dashed' },
  upright: { top: -1, bottom: -1, left: 1, width: 10 },
  level: { left: -1, right: -1, top: 1, height: 10 },
});
