import { type Ref, useImperativeHandle, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

export interface SegmentTitleHandle {
  /** Marks another title as active, for example after a swipe to its page. */
  onSegmentFocus(index: number): void;
}

interface Props {
  ref?: Ref<SegmentTitleHandle>;
  items: {
    title: string;
    textStyle?: { active?: StyleProp<TextStyle>; inactive?: StyleProp<TextStyle> };
    lineStyle?: { active?: StyleProp<ViewStyle>; inactive?: StyleProp<ViewStyle> };
  }[];
  itemWidth?: number;
  /** Called with the index of the title that the user has tapped, even if that title is already active. */
  switchSegment: (index: number) => void;
}

/** The titles of the pages of a pager, for the navigation bar above it. */
export function SegmentTitle({ ref, items, itemWidth = 70, switchSegment }: Props) {
  const [focusSegment, setFocusSegment] = useState(0);
  useImperativeHandle(ref, () => ({ onSegmentFocus: (index) => index >= 0 && setFocusSegment(index) }), []);

  const textScale = (globalThis.fontScale ?? 1) * Screen.sizeScale;
  // Limits the width of enlarged titles, so that they don't cover the buttons beside them.
  const width = Math.min(itemWidth * Math.max(textScale, 1), (Screen.width - 88) / items.length);
  return (
    <View role="tablist" style={styles.row}>
      {items.map(({ title, textStyle, lineStyle }, index) => {
        const isActive = index === focusSegment;
        const look = isActive ? 'active' : 'inactive';
        return (
          <View key={title} style={{ width }}>
            <Touchable
              role="tab"
              aria-selected={isActive}
              style={styles.button}
              onPress={() => {
                setFocusSegment(index);
                switchSegment(index);
              }}
            >
              <Text style={[isActive ? styles.activeText : styles.text, textStyle?.[look]]}>{title}</Text>
              <View style={[styles.line, isActive && styles.activeLine, lineStyle?.[look]]} />
            </Touchable>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', top: Screen.isAndroid ? 10 : 13 },
  button: { alignItems: 'center', paddingTop: 10, paddingBottom: Screen.isAndroid ? 8 : 12 },
  text: { fontSize: 16, lineHeight: 28, color: Colors.grey },
  activeText: { fontSize: 20, lineHeight: 28, color: Theme.common.fontColor },
  line: { width: 40, height: 4, marginTop: 3, borderRadius: 4 },
  activeLine: { backgroundColor: Colors.goldenYellow },
});
