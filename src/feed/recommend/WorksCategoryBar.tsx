/*
 * Draws one tab per category and keeps the selected one near the middle of the strip. The
 * selection belongs to the parent: a tap only calls `onChoose`, and the strip scrolls once the new
 * `page` comes back as a prop. For that it uses the tab positions that `onLayout` has recorded.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import type { Category } from '@/api/feed';
import { useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import customize from '~assets/images/btn_tags.png';

interface Props {
  categories: Category[];
  /** The index of the selected category. */
  page: number;
  /**
   * Also called for a tap on the selected tab. `page` then stays the same, so the strip doesn't
   * scroll.
   */
  onChoose: (page: number) => void;
}

/**
 * The names of the categories in a row that scrolls horizontally, after a button that opens the page to arrange them.
 */
export function WorksCategoryBar({ categories, page, onChoose }: Props) {
  const navigator = useNavigator();
  const strip = useRef<ScrollView>(null);
  // Positions by category index, filled in as the tabs are laid out. `DiscoverRecommend` uses the
  // order of the categories as the key of the bar, so a new order starts with an empty array.
  const tabs = useRef<{ x: number; width: number }[]>([]);

  // With a screen 390 wide, the strip counts as 360. A tab at 400 with a width of 60 scrolls to
  // 400 + 30 - 180 = 250, while one at 50 would give -100 and is held at 0. A tab that hasn't been
  // measured yet causes no scrolling.
  const centre = useEffectEvent(() => {
    const tab = tabs.current[page];
    if (tab) strip.current?.scrollTo({ x: Math.max(tab.x + tab.width / 2 - stripWidth() / 2, 0) });
  });
  useEffect(() => centre(), [page]);

  return (
    <View style={styles.bar}>
      <Touchable style={styles.customize} aria-label="设置分类" onPress={() => navigator.push('customWorksCategory')}>
        <Image source={customize} style={styles.icon} />
      </Touchable>
      <Strip ref={strip} style={styles.strip}>
        <View role="tablist" style={styles.tabs}>
          {categories.map(({ id, display_name: name }, index) => (
            <View key={id} onLayout={({ nativeEvent }) => void (tabs.current[index] = nativeEvent.layout)}>
              <Touchable role="tab" aria-selected={index === page} style={styles.tab} onPress={() => onChoose(index)}>
                <Text style={[styles.name, index === page && styles.selected]}>{name}</Text>
              </Touchable>
            </View>
          ))}
        </View>
      </Strip>
    </View>
  );
}

/**
 * A function, so that the screen width is read at each centring and not once on import.
 */
const stripWidth = () => Screen.width - 30;

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', height: 40, backgroundColor: Theme.background },
  customize: { width: 34, height: 40, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 12, height: 12 },
  strip: { flex: 1 },
  tabs: { flexDirection: 'row', paddingRight: 40 },
  tab: { height: 40, justifyContent: 'center', paddingHorizontal: 10 },
  name: { fontSize: 14, color: Theme.worksItem.fontColorLight },
  selected: { fontWeight: 'bold', color: Theme.worksItem.fontColor },
});
