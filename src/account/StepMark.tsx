import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';

/** Shows the current step of the registration, such as "1/2", on the right of the navigation bar. */
export function StepMark({ text }: { text: string }) {
  return <Text style={{ fontSize: 20, color: Colors.grey }}>{text}</Text>;
}
