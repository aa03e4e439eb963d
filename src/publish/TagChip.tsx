import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';
import remove from '~assets/images/pre_publish_tag_delete.png';

interface ChipProps {
  text: string;
  /** Whether the chip is a suggestion, which is shown in grey. */
  isQuiet?: boolean;
  onPress: () => void;
}

export function Chip({ text, isQuiet, onPress }: ChipProps) {
  return (
    <Touchable style={styles.chip} onPress={onPress}>
      <Text style={[styles.text, isQuiet && styles.quiet]}>{text}</Text>
    </Touchable>
  );
}

interface ChosenTagProps {
  tag: string;
  onDelete: () => void;
}

export function ChosenTag({ tag, onDelete }: ChosenTagProps) {
  return (
    <View style={styles.chip}>
      <Text style={styles.text}>#{tag}</Text>
      <Touchable style={styles.delete} aria-label={`删除${tag}`} onPress={onDelete}>
        <Image source={remove} style={styles.deletePicture} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    height: 30,
    paddingHorizontal: 13,
    borderRadius: 15,
    justifyContent: 'center',
    backgroundColor: Theme.worksItem.tagBackground,
  },
  text: { fontSize: 14, color: Theme.common.fontColor },
  quiet: { color: '#939393' },
  delete: { position: 'absolute', top: -7, right: -6 },
  deletePicture: { width: 17, height: 17 },
});
