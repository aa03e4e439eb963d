import { type ReactNode, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

interface Props {
  title: string;
  subtitle?: string;
  /**
   * Only shows the title in the bar and not on the picture, because the picture may already contain the name of the
   * page.
   */
  comesWithBar?: boolean;
  /** The scroll position of the page, in points. */
  offset: Animated.Value;
  onBack: () => void;
  /** The buttons at the right end of the bar. Each must be 44 points wide. */
  children?: ReactNode;
}

/**
 * The title of a page that begins with a picture. The title is first shown on the picture, and moves up into the
 * navigation bar when the page is scrolled.
 */
export function RisingTitle({ title, subtitle, comesWithBar, offset, onBack, children }: Props) {
  const [{ bar, rise, fade }] = useState(() => {
    const follow = (inputRange: number[], outputRange: number[]) =>
      offset.interpolate({ inputRange, outputRange, extrapolate: 'clamp' });
    const { navBarHeight } = Screen;
    return {
      bar: follow([30, 100], [0, 1]),
      rise: comesWithBar
        ? navBarHeight - 38
        : follow([-500, 0, 100], [navBarHeight + 600, navBarHeight + 6, navBarHeight - 38]),
      fade: follow([30, 100], [1, 0]),
    };
  });
  return (
    <>
      <Animated.View style={[styles.bar, { opacity: bar }]} pointerEvents="none" />
      <Animated.View style={[styles.titles, { transform: [{ translateY: rise }] }]} pointerEvents="none">
        <Animated.View style={{ opacity: comesWithBar ? bar : 1 }}>
          <Text style={styles.title} numberOfLines={1}>
            {title}
          </Text>
        </Animated.View>
        <Animated.View style={{ opacity: fade }}>
          <Text style={styles.subtitle} numberOfLines={1}>
            {subtitle}
          </Text>
        </Animated.View>
      </Animated.View>
      <Touchable style={[styles.button, styles.left]} aria-label="返回" onPress={onBack}>
        <Icons.Ionicons name="ios-arrow-back" size={24} color="#fff" />
      </Touchable>
      <View style={styles.right}>{children}</View>
    </>
  );
}

const top = Screen.navBarHeight - 46;

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    width: Screen.width,
    height: Screen.navBarHeight,
    backgroundColor: Theme.navBar.background,
  },
  titles: { position: 'absolute', top: 0, left: 92, right: 92, alignItems: 'center' },
  title: { fontSize: 18, fontWeight: 'bold', color: '#fff' },
  subtitle: { marginTop: 6, fontSize: 13, color: '#fff' },
  button: { position: 'absolute', top, width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  left: { left: 4 },
  right: { position: 'absolute', top, right: 4, height: 44, flexDirection: 'row' },
});
