import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';

interface Props {
  /** Of the triangle. */
  size?: number;
  style?: StyleProp<ViewStyle>;
}

/** The ring with a triangle on a video that a tap plays. */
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
    // Seen on snow as well.
    backgroundColor: '#00000060',
    alignItems: 'center',
    justifyContent: 'center',
  },
  triangle: { marginLeft: 4 },
});
