import { useState } from 'react';
import { Animated, Image, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useScreenStart } from '@/kit/useScreenStart';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import shareIcon from '~assets/images/share2.png';

/** Returns the opacity of the bar for a page that is scrolled by `offset` points. */
export function barOpacity(offset: number): number {
  const share = Math.min(offset / 150, 1);
  return share < 0.2 ? 0 : share;
}

/**
 * Returns the opacity of a bar that fades in when the page is scrolled. Call `follow` with each new scroll position.
 */
export function useBarFade() {
  const [fade] = useState(() => {
    const opacity = new Animated.Value(0);
    let target = 0;
    function follow(offset: number) {
      if (target === barOpacity(offset)) return;
      target = barOpacity(offset);
      Animated.timing(opacity, { toValue: target, duration: 100, useNativeDriver: true }).start();
    }
    return { opacity, follow };
  });
  return fade;
}

interface Props {
  title?: string;
  opacity: Animated.Value;
  onBack?: () => void;
  onMore?: () => void;
  onShare?: () => void;
}

/**
 * The navigation bar of a page that begins with a picture. The bar's background and title fade in when the picture has
 * been scrolled away. Render the bar before the page's content, so that keyboard users and screen readers reach it
 * before an endless list.
 */
export function FadingBar({ title, opacity, onBack, onMore, onShare }: Props) {
  const start = useScreenStart();
  return (
    <View style={styles.bar} pointerEvents="box-none">
      <Animated.View style={[styles.ground, { opacity }]} pointerEvents="none">
        <Text {...start} role="heading" style={styles.title} numberOfLines={1}>
          {title}
        </Text>
      </Animated.View>
      {onBack && (
        <Touchable aria-label="返回" style={[styles.button, styles.left]} onPress={onBack}>
          <View style={styles.disc}>
            <Icons.Ionicons name="ios-arrow-back" size={26} color="#fff" />
          </View>
        </Touchable>
      )}
      {onMore && (
        <Touchable aria-label="更多" style={[styles.button, styles.right]} onPress={onMore}>
          <View style={styles.disc}>
            <Icons.Ionicons name="ios-more" size={26} color="#fff" />
          </View>
        </Touchable>
      )}
      {onShare && (
        <Touchable aria-label="分享" style={[styles.button, styles.right]} onPress={onShare}>
          <View style={styles.disc}>
            <Image source={shareIcon} style={styles.share} />
          </View>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', zIndex: 1, top: 0, left: 0, right: 0, height: Screen.navBarHeight },
  ground: {
    height: Screen.navBarHeight,
    justifyContent: 'flex-end',
    alignItems: 'center',
    paddingHorizontal: 70,
    paddingBottom: 13,
    backgroundColor: Theme.navBar.background,
  },
  title: { fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: Theme.navBar.fontColor },
  button: { position: 'absolute', bottom: 4, height: 42, justifyContent: 'center', paddingHorizontal: 10 },
  /** White icons can't be seen on a light photo without this dark disc. */
  disc: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 17,
    backgroundColor: 'rgba(0, 0, 0, 0.35)',
  },
  share: { width: 15, height: 18 },
  left: { left: 0 },
  right: { right: 0 },
});
