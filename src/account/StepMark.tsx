import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';

/** How far a newcomer has come, at the right of the navigation bar. */
export function StepMark({ text }: { text: string }) {
  return <Text style={{ fontSize: 20, color: Colors.grey }}>{text}</Text>;
}
