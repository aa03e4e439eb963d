import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';

import { AuthFormStyles } from './AuthFormStyles';

interface Props {
  title: string;
  /** Whether everything needed is there. */
  isActive: boolean;
  onPress: () => void;
}

/** The main button of a form. */
export function FormButton({ title, isActive, onPress }: Props) {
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
