/*
 * Shows one category as a tile that works like a checkbox. It keeps no state: a tap calls
 * `onPress`, and the look changes when the parent passes a new `isChosen`.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CheckMark } from '@/widgets/form/CheckBox';

interface Props {
  name: string;
  isChosen: boolean;
  onPress: () => void;
}

export function TagItem({ name, isChosen, onPress }: Props) {
  return (
    <Touchable
      role="checkbox"
      aria-checked={isChosen}
      aria-label={name}
      style={[AuthFormStyles.tagItem, isChosen && styles.chosen]}
      onPress={onPress}
    >
      <Text style={[styles.name, isChosen && styles.chosenName]}>{name}</Text>
      <View style={styles.mark}>
        <CheckMark size={16} checked={isChosen} inactiveColor={Colors.grey} />
      </View>
    </Touchable>
  );
}

/**
 * The `chosen` styles come second in their lists, so they override the normal ones. `mark` is
 * positioned absolutely and doesn't shift the name.
 */
const styles = StyleSheet.create({
  chosen: { backgroundColor: Colors.goldenYellow },
  name: { marginBottom: 8, fontSize: 16, color: Theme.common.fontColor },
  chosenName: { color: Colors.lightBlack },
  mark: { position: 'absolute', right: 4, bottom: 4 },
});
