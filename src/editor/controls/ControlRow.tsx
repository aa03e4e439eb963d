import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import type { EditCallback } from '../component';

/**
 * The props of controls that edit a single value. A control shows the current value of the component and reports
 * changes as `{ [name]: value }`: previews during a drag, and the final value with `final` set to true.
 */
export interface ControlProps<Value> {
  name: string;
  subject?: string;
  value?: Value;
  onChange?: EditCallback;
}

/**
 * Returns the value that a control shows, and a function that sets it. During a drag the control shows its own value.
 * As soon as the record's value changes, because of this control, another control or an undo, the control shows the
 * record's value again.
 */
export function useShownValue<Value>(value: Value) {
  const [shown, setShown] = useState({ given: value, own: value });
  if (!Object.is(shown.given, value)) setShown({ given: value, own: value });
  return [shown.own, (own: Value) => setShown({ given: value, own })] as const;
}

interface Props {
  subject?: string;
  children: ReactNode;
  /** The content at the right end, such as a value or a button. */
  more?: ReactNode;
  style?: StyleProp<ViewStyle>;
  subjectStyle?: StyleProp<ViewStyle>;
  moreStyle?: StyleProp<ViewStyle>;
}

/** A row of a panel: its label, its control, and space for a value or a button at the right. */
export function ControlRow({ subject, children, more, style, subjectStyle, moreStyle }: Props) {
  return (
    <View style={[styles.row, Screen.isZoomed && styles.wrapped, style]}>
      <View style={[styles.subject, subjectStyle, Screen.isZoomed && styles.above]}>
        <Text maxScale={1} numberOfLines={2} style={styles.text}>
          {subject}
        </Text>
      </View>
      <View style={[styles.control, Screen.isZoomed && styles.below]}>{children}</View>
      <View style={[styles.more, Screen.isZoomed && styles.wide, moreStyle]}>{more}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 40, paddingHorizontal: 15 },
  wrapped: { flexWrap: 'wrap' },
  subject: { flexBasis: '20%' },
  above: { flexBasis: '100%' },
  text: { fontSize: 12, color: Theme.common.fontColor },
  control: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  below: { flexBasis: '60%' },
  more: { flexBasis: '13%', alignItems: 'flex-end' },
  wide: { minWidth: 34 },
});
