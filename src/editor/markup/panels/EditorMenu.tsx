/** The menu for the selected component or the canvas. It covers the tools, and its pages open above it. */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { FrontView } from '@/kit/FrontView';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { TintedImage } from '@/platform/TintedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { useFields, useMarkupBench, useMarkupState } from '../MarkupBench';
import { menuOf } from './menu';
import { MenuPages, pageHeight } from './MenuPages';
import { openWords } from './WordsPanel';

/**
 * Added to both the height and the bottom padding of the strip, so the buttons keep their 85 or 45
 * points: with a foot of 15, the closed strip is 85 + 15 = 100 points high.
 */
const foot = Screen.isIPhoneX ? 15 : 0;

export function EditorMenu() {
  const bench = useMarkupBench();
  const fields = useFields();
  const page = useMarkupState((state) => state.page);
  const items = menuOf(fields);
  // This has to stay below the hooks, which must run on each render. Returning `null` also
  // unmounts `Rising`, so the menu slides in again when there are items next time.
  if (items.length === 0) return null;

  // `page` may name an item that the present fields don't offer. The menu then stays closed at its
  // full height, with labels.
  const isOpen = page !== undefined && items.some(({ key }) => key === page);
  // The key on `FrontView` mounts new pages when another item is opened, so `Pages` and `Fonts`
  // start again at their first page and tab.
  return (
    <Rising>
      {isOpen && (
        <FrontView key={page} isOpen style={styles.page}>
          <MenuPages item={page} fields={fields} />
        </FrontView>
      )}
      <View role="toolbar" aria-label="组件菜单" style={[styles.strip, isOpen && styles.low]}>
        {items.map(({ key, label, picture }) => (
          <Touchable
            key={key}
            aria-label={label}
            aria-expanded={key === page}
            style={styles.item}
            onPress={() => (key === 'texts' ? openWords(bench) : bench.openPage(key))}
          >
            <TintedImage
              source={picture}
              tintColor={key === page ? Colors.goldenYellow : '#fff'}
              style={isOpen ? styles.small : styles.picture}
            />
            {!isOpen && (
              <Text maxScale={1.15} style={styles.label}>
                {label}
              </Text>
            )}
          </Touchable>
        ))}
      </View>
    </Rising>
  );
}

/**
 * Slides its content up by 100 points when it is mounted, which is at least the height of the
 * closed strip.
 */
function Rising({ children }: { children: React.ReactNode }) {
  const [place] = useState(() => new Animated.Value(100));
  useEffect(() => {
    // The native driver can animate a transform, but not layout values such as `bottom` or
    // `height`.
    const rise = Animated.timing(place, { toValue: 0, duration: 100, useNativeDriver: true });
    rise.start();
    return () => rise.stop();
  }, [place]);
  return <Animated.View style={[styles.menu, { transform: [{ translateY: place }] }]}>{children}</Animated.View>;
}

/**
 * An open menu shows no labels, so its strip can be 40 points lower and its pictures smaller.
 */
const styles = StyleSheet.create({
  menu: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    userSelect: 'none',
    backgroundColor: Theme.backgroundLight,
  },
  page: { height: pageHeight, boxShadow: '0 -5px 15px rgba(0, 0, 0, 0.3)' },
  strip: { flexDirection: 'row', height: 85 + foot, paddingBottom: foot, backgroundColor: '#2b2c31' },
  low: { height: 45 + foot },
  item: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 6 },
  picture: { width: 26, height: 26 },
  small: { width: 20, height: 20 },
  label: { fontSize: 13, color: Theme.common.fontColor },
});
