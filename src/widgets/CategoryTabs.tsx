/*
 * Shows a row of tabs and reports the index of a tapped one through `onSelect`, while the parent
 * keeps the selection in `active`. Each tab records its left edge when it is laid out, and a
 * change of `active` looks up that position to scroll the strip.
 */
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

interface Props {
  categories: readonly { id: number | string; displayName: string }[];
  active: number;
  onSelect: (index: number) => void;
}

/** The titles of many pages in a horizontal strip, which scrolls the active title to its centre. */
export function CategoryTabs({ categories, active, onSelect }: Props) {
  const strip = useRef<ScrollView>(null);
  const places = useRef<number[]>([]);

  useEffect(() => {
    const x = places.current[active];
    // The 25 points stand for half a tab of average width. On a screen 400 wide, a tab at x = 500
    // scrolls the strip to 325, so its left edge appears at 175. Near the start the result would
    // be negative, so it is raised to 0.
    if (x !== undefined) strip.current?.scrollTo({ x: Math.max(x - Screen.width / 2 + 25, 0) });
  }, [active]);

  return (
    <Strip ref={strip} role="tablist" style={styles.strip} contentContainerStyle={styles.tabs}>
      {categories.map(({ id, displayName }, index) => (
        <Touchable
          key={id}
          role="tab"
          aria-selected={index === active}
          style={styles.tab}
          onLayout={({ nativeEvent }) => (places.current[index] = nativeEvent.layout.x)}
          onPress={() => onSelect(index)}
        >
          <Text maxScale={1} style={[styles.label, index === active && styles.active]}>
            {displayName}
          </Text>
        </Touchable>
      ))}
    </Strip>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, height: 35 },
  tabs: { paddingHorizontal: 10 },
  tab: { height: 35, justifyContent: 'center', paddingHorizontal: 10 },
  label: { fontSize: 13, color: Theme.common.fontColorLight },
  active: { color: Colors.goldenYellow },
});
