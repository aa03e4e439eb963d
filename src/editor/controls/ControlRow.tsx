import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import type { EditCallback } from '../component';

/**
 * What the controls of one value take. They show the value that the component has, and report
 * `{ [name]: value }`: previews while they move, and the value to keep with the final flag.
 */
export interface ControlProps<Value> {
  name: string;
  subject?: string;
  value?: Value;
  onChange?: EditCallback;
}

/**
 * What a control shows: the record's value, and its own only while a finger is on it. Its own goes as soon as
 * the record has another value, be it the control's, that of an undo, or of another control.
 */
export function useShownValue<Value>(value: Value) {
  const [shown, setShown] = useState({ given: value, own: value });
  if (!Object.is(shown.given, value)) setShown({ given: value, own: value });
  return [shown.own, (own: Value) => setShown({ given: value, own })] as const;
}

interface Props {
  subject?: string;
  children: ReactNode;
  /** What stands at the right end: a value, a button. */
  more?: ReactNode;
  style?: StyleProp<ViewStyle>;
  subjectStyle?: StyleProp<ViewStyle>;
  moreStyle?: StyleProp<ViewStyle>;
}

/** One row of a panel: its label, its control, and a little room at the right. */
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
