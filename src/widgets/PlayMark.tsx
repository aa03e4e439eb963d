import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';

interface Props {
  /** The size of the triangle, in points. */
  size?: number;
  style?: StyleProp<ViewStyle>;
}

/** A play icon (a triangle in a ring) on a video that plays when it is tapped. */
export function PlayMark({ size = 28, style }: Props) {
  return (
    <View style={[styles.ring, style]}>
      <Icons.Ionicons name="ios-play" size={size} color="#ffffff99" style={styles.triangle} />
    </View>
  );
}

const styles = StyleSheet.create({
  ring: {
    width: 50,
    height: 50,
    borderRadius: 25,
    borderWidth: 3,
    borderColor: '#ffffff99',
    // The dark background makes the icon visible on white pictures.
    backgroundColor: '#00000060',
    alignItems: 'center',
    justifyContent: 'center',
  },
  triangle: { marginLeft: 4 },
});
