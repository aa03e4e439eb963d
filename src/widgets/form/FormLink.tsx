/*
 * Renders a grey text link whose tappable area reaches 9 units beyond the text on each side, since
 * a single line is a small target.
 */
import { StyleSheet } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';

/** A quiet way to another form. */
export function FormLink({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Touchable hitSlop={9} onPress={onPress}>
      <Text style={styles.text}>{title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({ text: { fontSize: 16, lineHeight: 24, color: Colors.grey } });
