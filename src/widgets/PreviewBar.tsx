import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';

/** The bar with buttons below the preview of a picture that the user may select. */
export function PreviewBar({ children }: { children: ReactNode }) {
  return <View style={styles.bar}>{children}</View>;
}

export function PreviewButton({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Touchable style={styles.button} onPress={onPress}>
      <Text style={styles.text}>{title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    height: Screen.isIPhoneX ? 70 : 50,
    backgroundColor: 'rgba(25, 26, 29, 0.9)',
  },
  button: { height: 50, justifyContent: 'center', paddingHorizontal: 20 },
  text: { fontSize: 16, color: '#fff' },
});
