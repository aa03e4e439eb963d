import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

interface Props {
  title: string;
  /** For screen readers, where the title alone says too little. */
  label?: string;
  /** The colour that was chosen behind it. */
  color?: string;
  onPress: () => void;
}

/** The button at the right end of a row that has more to offer. */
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
