import type { ReactNode } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Text } from './Text';
import { unseenGround } from './unseenGround';

interface Props {
  /** The progress text, such as "正在上传 40%". */
  text: string;
  label?: string;
  style?: StyleProp<ViewStyle>;
  /** The content of the overlay. Replaces the default box with a spinner and a text. */
  children?: ReactNode;
}

/** Covers a screen while something is saved or sent, and blocks taps on the screen. */
export function BusyOverlay({ text, label, style, children }: Props) {
  return (
    <View style={[styles.layer, style]}>
      {children || (
        <View style={styles.box} aria-label={label}>
          <ActivityIndicator size="large" color="#fff" />
          {text !== '' && <Text style={styles.text}>{text}</Text>}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', backgroundColor: unseenGround },
  box: {
    width: 150,
    height: 150,
    marginTop: 180,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    backgroundColor: '#1c1d20',
  },
  text: { fontSize: 13, color: '#fff', fontVariant: ['tabular-nums'] },
});
