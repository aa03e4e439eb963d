/*
 * Shows two radio buttons with which the user chooses a sex. The choice is kept by the parent: a
 * tap calls `onSelect`, and the mark moves when the parent passes the new `sex`.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { CheckMark } from '@/widgets/form/CheckBox';
import female from '~assets/images/female.png';
import male from '~assets/images/male.png';

export type Sex = 'male' | 'female';

/**
 * The order here is the order on the screen. `value` is what the parent receives, and `name` is
 * both the visible text and the accessibility label.
 */
const sexes: { value: Sex; name: string; picture: ImageSourcePropType }[] = [
  { value: 'male', name: '男', picture: male },
  { value: 'female', name: '女', picture: female },
];

interface Props {
  /**
   * With an empty string neither button is checked. There is no way back to that state by tapping,
   * because `onSelect` passes one of the two values.
   */
  sex: Sex | '';
  onSelect: (sex: Sex) => void;
}

export function SexChoice({ sex, onSelect }: Props) {
  return (
    <>
      <View style={AuthFormStyles.sectionSubject}>
        <Text style={AuthFormStyles.sectionSubjectText}>选择性别</Text>
      </View>
      <View role="radiogroup" aria-label="选择性别" style={AuthFormStyles.sectionBody}>
        {sexes.map(({ value, name, picture }) => (
          <Touchable
            key={value}
            role="radio"
            aria-checked={sex === value}
            aria-label={name}
            style={AuthFormStyles.radioItem}
            onPress={() => onSelect(value)}
          >
            <CheckMark size={24} checked={sex === value} inactiveColor={Colors.grey} />
            <Text style={AuthFormStyles.radioItemText}>{name}</Text>
            <Image source={picture} style={styles.picture} />
          </Touchable>
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({ picture: { width: 24, height: 24 } });
