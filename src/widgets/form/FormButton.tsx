/*
 * Provides the two tappable texts of a form: a filled button for submitting and a quiet link. Both
 * leave the action to the caller; the button also takes its active state from there and passes on
 * taps only while it is active.
 */
import { StyleSheet } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';

import { AuthFormStyles } from './AuthFormStyles';

interface Props {
  title: string;
  /** Whether the required fields are filled in. */
  isActive: boolean;
  onPress: () => void;
}

/** The main button of a form. */
export function FormButton({ title, isActive, onPress }: Props) {
  // The handler checks `isActive` itself, so `onPress` isn't called for an incomplete form,
  // however `Touchable` treats `aria-disabled`.
  return (
    <Touchable
      aria-disabled={!isActive}
      style={[AuthFormStyles.button, isActive && AuthFormStyles.buttonActive]}
      onPress={() => isActive && onPress()}
    >
      <Text style={[AuthFormStyles.buttonText, isActive && AuthFormStyles.buttonTextActive]}>{title}</Text>
    </Touchable>
  );
}

/** A plain text link to another form. */
export function FormLink({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Touchable hitSlop={9} onPress={onPress}>
      <Text style={styles.text}>{title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({ text: { fontSize: 16, lineHeight: 24, color: Colors.grey } });
