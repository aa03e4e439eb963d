/*
 * Draws a row of tabs and reports taps by index. It keeps no state: the parent passes the chosen
 * index in `segment` and has to change it in response to `onChoose`.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

interface Props {
  /**
   * The index of the chosen tab, from 0 to 2. With another value no tab is highlighted.
   */
  segment: number;
  /** Whether followed users have published works that the user hasn't seen yet. */
  hasNewWorks: boolean;
  /**
   * Also called when the user taps the tab that is already chosen.
   */
  onChoose: (segment: number) => void;
}

/** The three tabs at the top of the home screen: followed users, recommendations, gallery. */
export function SegmentBar({ segment, hasNewWorks, onChoose }: Props) {
  // Grows with large fonts but never shrinks with small ones: a font scale of 1.3 gives 91, while
  // 0.8 or a missing scale gives 70.
  const width = 70 * Math.max(globalThis.fontScale ?? 1, 1);
  return (
    <View role="tablist" style={styles.row}>
      {['关注', '推荐', '图库'].map((title, index) => {
        const isFocused = index === segment;
        return (
          <Touchable
            key={title}
            role="tab"
            aria-selected={isFocused}
            style={[styles.item, { width }]}
            onPress={() => onChoose(index)}
          >
            <Text style={[styles.title, isFocused && styles.focused]}>{title}</Text>
            <View style={[styles.line, isFocused && styles.focusedLine]} />
            {index === 0 && hasNewWorks && <View style={styles.dot} />}
          </Touchable>
        );
      })}
    </View>
  );
}

/**
 * Each tab has a line, which gets a colour only when focused, so choosing a tab doesn't add or
 * remove a view.
 */
const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', justifyContent: 'center' },
  item: { flexShrink: 1, minWidth: 32, height: 44, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 15, color: Theme.navBar.fontColor, opacity: 0.5 },
  focused: { fontSize: 17, opacity: 1 },
  line: { width: 15, height: 3, marginTop: 5, borderRadius: 2 },
  focusedLine: { backgroundColor: Colors.goldenYellow },
  dot: { position: 'absolute', top: 6, right: 10, width: 10, height: 10, borderRadius: 5, backgroundColor: Colors.red },
});
