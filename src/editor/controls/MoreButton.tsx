import { StyleSheet } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

interface Props {
  title: string;
  /** For screen readers, where the title alone says too little. */
  label?: string;
  onPress: () => void;
}

/** The button at the right end of a row that has more to offer. */
export const MoreButton = ({ title, label = title, onPress }: Props) => (
  <Touchable aria-label={label} style={styles.button} onPress={onPress}>
    <Text maxScale={1} style={styles.title}>
      {title}
    </Text>
  </Touchable>
);

const styles = StyleSheet.create({
  button: { height: 40, justifyContent: 'center' },
  title: { fontSize: 12, opacity: 0.7, color: Theme.common.fontColor },
});
