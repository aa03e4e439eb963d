/** The title, the left item and the right item of a navigation bar. Each has an absolute position in the bar. */
import { StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { Icons } from './Icons';
import type { NavItems } from './navItems';
import { Text } from './Text';
import { Touchable } from './Touchable';
import { useScreenStart } from './useScreenStart';

interface TitleProps {
  item: NavItems['title'];
  color: string;
  /** The title ignores the user's text scale. */
  withoutScale?: boolean;
}

export function BarTitle({ item = {}, color, withoutScale }: TitleProps) {
  const { component, text, style } = item;
  const arrival = useScreenStart();
  if (component) {
    return (
      <View {...arrival} style={[styles.title, { bottom: Screen.isAndroid ? 3 : 7 }]}>
        {component}
      </View>
    );
  }
  if (!text) return null;
  return (
    <View style={[styles.title, styles.titleSides]} pointerEvents="none">
      <Text
        {...arrival}
        role="heading"
        withoutScale={withoutScale}
        numberOfLines={1}
        style={[styles.titleText, { color }, style]}
      >
        {text}
      </Text>
    </View>
  );
}

interface LeftProps {
  item: NavItems['leftItem'];
  color: string;
  onPress: () => void;
}

export function BarLeft({ item = {}, color, onPress }: LeftProps) {
  const { hide, component, text, style, textStyle, icon = 'ios-arrow-back', iconSize } = item;
  if (hide) return null;
  if (component) return <View style={styles.left}>{component}</View>;
  if (text) {
    return (
      <View style={[styles.left, { bottom: 15 }]}>
        <Touchable style={style} onPress={onPress}>
          <Text style={[styles.leftText, textStyle]}>{text}</Text>
        </Touchable>
      </View>
    );
  }
  const size = iconSize ?? (icon === 'ios-arrow-back' ? 30 : 26);
  return (
    <View style={styles.left}>
      <Touchable
        style={[styles.leftButton, style]}
        accessibilityLabel={icon === 'md-close' ? '关闭' : '返回'}
        onPress={onPress}
      >
        <Icons.Ionicons
          name={icon}
          size={size}
          color={color}
          style={[styles.leftIcon, { marginBottom: titleMiddle - size / 2 }]}
        />
      </Touchable>
    </View>
  );
}

interface RightProps {
  item: NavItems['rightItem'];
  color: string;
  onPress?: () => void;
}

export function BarRight({ item = {}, color, onPress }: RightProps) {
  const { component, text, style } = item;
  if (component) return <View style={[styles.right, styles.rightComponent]}>{component}</View>;
  if (!text) return null;
  return (
    <View style={styles.right}>
      <Touchable style={styles.rightButton} onPress={onPress}>
        <Text style={[styles.rightText, { color }, style]}>{text}</Text>
      </Touchable>
    </View>
  );
}

/** The distance in points from the bottom of the left item to the centre of the title, on which its icon is centred. */
const titleMiddle = Screen.isAndroid ? 15 : 23;

const styles = StyleSheet.create({
  title: { position: 'absolute', left: 0, right: 0, bottom: 7, alignItems: 'center' },
  /** Leaves space beside the title for the left and the right item of the navigation bar. */
  titleSides: { paddingHorizontal: 64 },
  titleText: { fontSize: 18, fontWeight: 'bold', marginBottom: Screen.isAndroid ? 0 : 4 },
  left: {
    position: 'absolute',
    left: Screen.isLeftCornerNotch ? 40 : 0,
    bottom: Screen.isAndroid ? 4 : 0,
    paddingLeft: 13,
  },
  leftText: { fontSize: 14, color: Theme.common.fontColorLight },
  /** Extends the touch area of the back button to the edge of the screen. */
  leftButton: { marginLeft: -13, paddingLeft: 13 },
  leftIcon: { marginRight: 10 },
  right: { position: 'absolute', right: 16, bottom: 5 },
  /** This height centres the item vertically on the title. */
  rightComponent: { bottom: 0, height: Screen.isAndroid ? 38 : 48, justifyContent: 'center' },
  rightButton: { paddingBottom: 7 },
  rightText: { fontSize: 17 },
});
