/*
 * Draws a row of tabs and marks the one whose value equals `active`. It has no state: a press only
 * reports the value through `onSelect`, and the mark moves when the parent passes a new `active`.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

interface Props {
  segments: readonly { value: number; label: string }[];
  active: number;
  onSelect: (value: number) => void;
  /** Smaller tabs without an underline, for the parts of a page. */
  secondary?: boolean;
}

/** The tabs in the header of a panel. */
export function SegmentTabs({ segments, active, onSelect, secondary }: Props) {
  return (
    <View role="tablist" style={[styles.tabs, secondary && styles.secondaryTabs]}>
      {segments.map(({ value, label }) => {
        // Compared by value, not by position in the list. If no segment has the active value, no
        // tab is marked. Values must be unique, since they are the keys too.
        const isActive = value === active;
        return (
          <Touchable key={value} role="tab" aria-selected={isActive} style={styles.tab} onPress={() => onSelect(value)}>
            <Text
              maxScale={1}
              style={[styles.label, secondary && styles.secondaryLabel, isActive && styles.activeLabel]}
            >
              {label}
            </Text>
            {!secondary && <View style={[styles.line, isActive && styles.activeLine]} />}
          </Touchable>
        );
      })}
    </View>
  );
}

/**
 * In primary tabs, `line` takes up its 2 points of height and 4 of margin even when the tab isn't
 * active. Only its colour changes, so the labels don't move.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row' },
  secondaryTabs: { justifyContent: 'space-around', height: 34, paddingHorizontal: 15 },
  tab: { alignItems: 'center', justifyContent: 'center', minHeight: 34, paddingHorizontal: 12 },
  label: { fontSize: 14, color: Theme.common.fontColorLight },
  secondaryLabel: { fontSize: 12 },
  activeLabel: { color: Colors.goldenYellow },
  line: { width: 18, height: 2, marginTop: 4, borderRadius: 1 },
  activeLine: { backgroundColor: Colors.goldenYellow },
});
