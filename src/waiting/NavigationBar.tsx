import { useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';

import { BarLeft, BarRight, BarTitle } from '@/kit/BarItems';
import type { NavItems } from '@/kit/navItems';
import { navigationHandle } from '@/services/navigation/NavigationHandle';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

interface Props {
  navItems: NavItems;
  title?: string;
}

/** A navigation bar for function components that render the layout of their screen themselves, without `BasePage`. */
export function NavigationBar({ navItems, title }: Props) {
  const navigation = navigationHandle(useNavigation());
  const color = navItems.fontColor ?? Theme.common.fontColor;
  return (
    <View style={[styles.bar, { height: Screen.navBarHeight }, navItems.style]}>
      <BarTitle item={navItems.title ?? { text: title }} color={color} withoutScale />
      <BarLeft item={{ ...navItems.leftItem, iconSize: undefined }} color={color} onPress={() => navigation.pop()} />
      <BarRight
        item={navItems.rightItem}
        color={navItems.fontColor ?? Theme.common.fontColorLight}
        onPress={navItems.onRight}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: Theme.backgroundLight },
});
