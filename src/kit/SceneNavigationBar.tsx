import { StyleSheet, View } from 'react-native';

import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { BarLeft, BarRight, BarTitle } from './BarItems';
import type { BarOwner } from './navItems';

interface Props {
  /** The screen to which the navigation bar belongs. */
  component: BarOwner;
  /** The title that is shown if the screen's `navItems` have none. */
  title?: string;
  /** Places the bar in the layout of its parent, instead of at the top of the screen with an absolute position. */
  disableAbsolutePosition?: boolean;
}

/** The navigation bar that all screens share. */
export function SceneNavigationBar({ component: owner, title, disableAbsolutePosition }: Props) {
  const { navItems = {}, navigator, statusBarHidden } = owner;
  const color = navItems.fontColor ?? Theme.navBar.fontColor;
  return (
    <View
      style={[
        styles.bar,
        { height: Screen.navBarHeight },
        disableAbsolutePosition ? { paddingLeft: 10, width: Screen.width } : styles.pinned,
        statusBarHidden && { marginTop: -Screen.statusBarHeight },
        navItems.style,
      ]}
    >
      <BarTitle item={navItems.title ?? { text: title }} color={color} />
      <BarLeft
        item={navItems.leftItem}
        color={color}
        onPress={() => (navItems.onPop ? navItems.onPop() : navigator.pop())}
      />
      <BarRight
        item={navItems.rightItem}
        color={color}
        onPress={() => (owner.onRight ? owner.onRight() : navItems.onRight?.())}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', backgroundColor: Theme.backgroundLight },
  pinned: { position: 'absolute', zIndex: 1, top: 0, left: 0, right: 0 },
});
