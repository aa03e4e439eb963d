import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Switch, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

interface Props {
  label: string;
  /** The current value, shown at the right end of the row. */
  value?: string;
  /** Whether `value` is only a hint, such as "please choose". Hints are grey. */
  isHint?: boolean;
  /** An icon before the label. */
  icon?: ReactNode;
  onPress: () => void;
}

/** A row that opens a screen, a dialogue or a web page. */
export function SettingRow({ label, value, isHint, icon, onPress }: Props) {
  return (
    <Touchable style={styles.row} onPress={onPress}>
      {icon}
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, isHint && styles.hint]} numberOfLines={2}>
        {value}
      </Text>
      <Icons.Ionicons name="ios-arrow-forward" size={18} color={Colors.grey} />
    </Touchable>
  );
}

/** A row to select one of several values. The selected row has a check mark. */
export function ChoiceRow({ label, isChosen, onPress }: { label: string; isChosen: boolean; onPress: () => void }) {
  return (
    <Touchable role="radio" aria-checked={isChosen} style={styles.row} onPress={onPress}>
      <Text style={[styles.label, styles.wide]}>{label}</Text>
      {isChosen && <Icons.Ionicons name="md-checkmark-circle" size={22} color={Colors.goldenYellow} />}
    </Touchable>
  );
}

interface SwitchProps {
  label: string;
  value: boolean;
  onChange: (value: boolean) => void;
}

export function SettingSwitch({ label, value, onChange }: SwitchProps) {
  return (
    <View style={styles.row}>
      <Text style={[styles.label, styles.wide]}>{label}</Text>
      <Switch
        aria-label={label}
        value={value}
        onValueChange={onChange}
        trackColor={{ true: Colors.goldenYellow, false: '#3c3e44' }}
        thumbColor="#fff"
        {...({ activeThumbColor: '#fff' } as object)}
        style={Screen.isIOS && styles.switch}
      />
    </View>
  );
}

/** A group of related rows, separated from other groups by a gap. */
export const SettingGroup = ({ children }: { children: ReactNode }) => <View style={styles.group}>{children}</View>;

/** A caption above a group of rows. */
export const SettingCaption = ({ children }: { children: ReactNode }) => <Text style={styles.caption}>{children}</Text>;

/** An explanation below a row. */
export const SettingNote = ({ children }: { children: ReactNode }) => (
  <Text style={[styles.caption, styles.note]}>{children}</Text>
);

/** The scrollable content of a settings screen. */
export function SettingList({ children }: { children: ReactNode }) {
  return (
    <ScrollView style={styles.list} contentContainerStyle={styles.content} showsVerticalScrollIndicator={false}>
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  content: { paddingBottom: 40 },
  group: { marginTop: 10 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Theme.setting.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  label: { flexShrink: 0, fontSize: 15, lineHeight: 20, color: Theme.setting.fontColor },
  wide: { flex: 1 },
  value: {
    flex: 1,
    minWidth: 0,
    marginLeft: 16,
    marginRight: 8,
    fontSize: 14,
    lineHeight: 20,
    textAlign: 'right',
    color: Theme.common.fontColor,
  },
  hint: { color: Colors.grey },
  caption: { marginTop: 20, marginBottom: 8, marginHorizontal: 16, fontSize: 13, lineHeight: 20, color: Colors.grey },
  note: { marginTop: 8, marginBottom: 10 },
  // iOS aligns a switch to the top of its row.
  switch: { alignSelf: 'center', transform: [{ scale: 0.9 }] },
});
