import { type BottomTabBarProps, createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useNavigationState } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { type ImageSourcePropType, Pressable, StyleSheet, View } from 'react-native';

import { outOfReach } from '@/kit/outOfReach';
import { tapProps } from '@/kit/tapProps';
import { IndexTabItem } from '@/messages/IndexTabItem';
import { system } from '@/platform/system';
import { navigationHandle } from '@/services/navigation/NavigationHandle';
import { registeredRoutes } from '@/services/navigation/outside';
import type { NoParams } from '@/services/navigation/routes';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import createIcon from '~assets/images/create.png';
import homeOff from '~assets/images/index_home_off.png';
import homeOn from '~assets/images/index_home_on.png';
import messageOff from '~assets/images/index_message_off.png';
import messageOn from '~assets/images/index_message_on.png';
import myOff from '~assets/images/index_my_off.png';
import myOn from '~assets/images/index_my_on.png';
import templateOff from '~assets/images/index_template_off.png';
import templateOn from '~assets/images/index_template_on.png';

import { showCreateSheet } from './createWorks';
import { sceneOf } from './registry';
import { TabScreens } from './TabScreens';

interface TabEntry {
  screen: string;
  title: string;
  icons: readonly [ImageSourcePropType, ImageSourcePropType];
  props?: object;
  needsLogin?: true;
  /** The tab is loaded when the user first opens it, so that the feed doesn't have to wait for the tab's script. */
  isLazy?: true;
}

type Tabs = Record<string, TabEntry>;

const userHome: TabEntry = { screen: 'UserHome', title: '我的', icons: [myOff, myOn], needsLogin: true, isLazy: true };

/** The tabs of the standard edition, in the order of the tab bar. */
const community: Tabs = {
  IndexTab: { screen: 'DiscoverIndex', title: '首页', icons: [homeOff, homeOn] },
  IndexExplore: {
    screen: 'Explore',
    title: '模板',
    icons: [templateOff, templateOn],
    props: { startFromTemplate: true },
  },
  IndexCreateWorks: { screen: 'IndexCreateWorks', title: '', icons: [createIcon, createIcon] },
  IndexMessages: { screen: 'Messages', title: '消息', icons: [messageOff, messageOn], needsLogin: true },
  IndexUserHome: userHome,
};

/** The tabs of the pro edition, which has no community features. */
const professional: Tabs = {
  IndexTabPro: { screen: 'ProHome', title: '首页', icons: [homeOff, homeOn] },
  IndexUserHome: userHome,
};

for (const route of Object.keys({ ...community, ...professional })) registeredRoutes.add(route);

const Tab = createBottomTabNavigator();
const Scene = sceneOf(TabScreens, true);

declare module '@/services/navigation/routes' {
  interface Routes {
    homePage: NoParams;
    indexTabs: NoParams;
    homePagePro: NoParams;
    IndexTab: NoParams;
    IndexTabPro: NoParams;
    IndexDiscover: NoParams;
    IndexCreateWorks: NoParams;
  }
}

/** The home screen of the standard edition. Its middle tab is a button that creates a new work. */
export default () => <HomeTabs tabs={community} />;

/** The home screen of the pro edition. */
export const HomePagePro = () => <HomeTabs tabs={professional} />;

/**
 * In browsers the tab bar precedes the screens in the DOM, although it is shown below them. Otherwise keyboard users
 * could never tab past an endless feed to reach the bar.
 */
const options = { headerShown: false, tabBarPosition: system.isBrowser ? 'top' : 'bottom' } as const;

function HomeTabs({ tabs }: { tabs: Tabs }) {
  return (
    <Tab.Navigator
      tabBar={(bar) => <TabBar {...bar} tabs={tabs} />}
      screenOptions={options}
      screenLayout={({ route, children }) => <TabPage route={route.key}>{children}</TabPage>}
    >
      {Object.entries(tabs).map(([route, { screen, props, needsLogin, isLazy = false }]) => (
        <Tab.Screen
          key={route}
          name={route}
          component={Scene}
          options={{ lazy: isLazy }}
          initialParams={{ component: screen, props: { isAtIndex: true, ...props } }}
          listeners={({ navigation }) => ({
            tabPress(press) {
              if (route === 'IndexCreateWorks') {
                press.preventDefault();
                showCreateSheet();
              } else if (needsLogin && !User.isLogin) {
                press.preventDefault();
                // With `push` instead of `navigate`, a double tap would open the sign-in screen twice.
                navigationHandle(navigation).navigate('preLogin', { from: 'userHome' });
              }
            },
          })}
        />
      ))}
    </Tab.Navigator>
  );
}

/** The page of a tab. Hidden pages keep their state and their scroll position. */
function TabPage({ route, children }: { route: string; children: ReactNode }) {
  const isInFront = useNavigationState(({ routes, index }) => routes[index].key === route);
  return (
    <View role="tabpanel" {...outOfReach(!isInFront)} style={styles.page}>
      {children}
    </View>
  );
}

function TabBar({ tabs, state, navigation }: BottomTabBarProps & { tabs: Tabs }) {
  return (
    <View role="tablist" style={styles.bar}>
      {state.routes.map((route, index) => {
        const { title, icons } = tabs[route.name];
        const isSelected = index === state.index;
        const press = () => {
          const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
          if (!isSelected && !event.defaultPrevented) navigation.navigate(route.name);
        };
        return (
          <Pressable
            key={route.key}
            role="tab"
            aria-selected={isSelected}
            // The other tabs are labelled by their title and their number of unread messages.
            aria-label={title ? undefined : '创作'}
            style={styles.cell}
            {...tapProps(press)}
          >
            <IndexTabItem sceneKey={route.name} title={title} selected={isSelected} icons={icons} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: {
    flexDirection: 'row',
    height: Screen.tabbarHeight,
    backgroundColor: Theme.tabBar.background,
    ...(system.isBrowser && { order: 1 }),
  },
  cell: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    bottom: Screen.isAndroid ? 7 : 2,
    userSelect: 'none',
  },
});
