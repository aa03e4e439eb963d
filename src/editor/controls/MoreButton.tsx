import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

interface Props {
  title: string;
  /** The name for screen readers, if the title alone isn't clear enough. */
  label?: string;
  /** The chosen colour, if it isn't visible in the row. Shown as a small circle. */
  color?: string;
  onPress: () => void;
}

/** The button at the right end of a row that shows further options. */
export const MoreButton = ({ title, label = title, color, onPress }: Props) => (
  <Touchable aria-label={label} style={styles.button} onPress={onPress}>
    {color && <View style={[styles.color, { backgroundColor: color }]} />}
    <Text maxScale={1} style={styles.title}>
      {title}
    </Text>
  </Touchable>
);

const styles = StyleSheet.create({
  button: { flexDirection: 'row', height: 40, alignItems: 'center', gap: 4 },
  color: { width: 12, height: 12, borderRadius: 6, borderWidth: 1, borderColor: Colors.goldenYellow },
  title: { fontSize: 12, opacity: 0.7, color: Theme.common.fontColor },
});
