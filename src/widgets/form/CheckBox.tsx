/*
 * Draws a round check mark and, around it, a tappable checkbox with a role and label for screen
 * readers. Neither component keeps state: a tap only reports the wanted value, and the mark
 * changes once the parent passes a new `checked`.
 */
import { StyleSheet, type StyleProp, View, type ViewStyle } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';

interface CheckMarkProps {
  checked: boolean;
  size: number;
  activeColor?: string;
  activeBackgroundColor?: string;
  inactiveColor?: string;
}

/** A circle that is filled and has a tick if `checked` is true. */
export function CheckMark({
  checked,
  size,
  activeColor = '#fff',
  activeBackgroundColor = Colors.blue,
  inactiveColor = Colors.darkGrey,
}: CheckMarkProps) {
  // Without a tick there is no background colour, so whatever lies behind the circle shows
  // through.
  const look = checked
    ? { backgroundColor: activeBackgroundColor, borderColor: activeBackgroundColor }
    : { borderColor: inactiveColor };
  // Everything scales with `size`: 20 gives a radius of 10 and a tick of 16.
  return (
    <View style={[styles.circle, { width: size, height: size, borderRadius: size / 2 }, look]}>
      {checked && <Icons.Ionicons name="md-checkmark" size={size * 0.8} color={activeColor} />}
    </View>
  );
}

interface Props extends CheckMarkProps {
  /** The text to which the user agrees, for screen readers. */
  label: string;
  /**
   * Receives the new value, the opposite of the `checked` that is currently shown.
   */
  onPress: (checked: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

export function CheckBox({ label, onPress, style, ...mark }: Props) {
  return (
    <Touchable
      role="checkbox"
      aria-checked={mark.checked}
      aria-label={label}
      hitSlop={12}
      style={style}
      onPress={() => onPress(!mark.checked)}
    >
      <CheckMark {...mark} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  circle: { alignItems: 'center', justifyContent: 'center', borderWidth: 1 },
});
