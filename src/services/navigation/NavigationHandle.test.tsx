/*
 * Drives `navigationHandle` with a real React Navigation container: a stack whose first screen
 * holds two tabs. A `Page` stores its handle under its route name when it renders, and the tests
 * call these handles and compare the open routes. The calls run inside `act`, so that a new screen
 * has stored its handle before the next line uses it.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';

import { navigationHandle } from './NavigationHandle';

const Stack = createStackNavigator();
const Tabs = createBottomTabNavigator();
const root = createNavigationContainerRef();

/** The navigation handle that the screen of each route received last. */
const handles: Record<string, any> = {};

function Page({ navigation, route }: any) {
  // If a route is open twice, the screen that rendered last owns the entry. Entries also outlast
  // their screens.
  handles[route.name] = navigationHandle(navigation);
  return null;
}

function Home() {
  // Without `lazy: false`, the second tab wouldn't render and store its handle until it was
  // opened.
  return (
    <Tabs.Navigator screenOptions={{ lazy: false }}>
      <Tabs.Screen name="IndexTab" component={Page} />
      <Tabs.Screen name="IndexMessages" component={Page} />
    </Tabs.Navigator>
  );
}

const openRoutes = () => root.getRootState()!.routes;
const openScreens = () => openRoutes().map((route) => route.name);

beforeEach(() => {
  render(
    <NavigationContainer ref={root}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="homePage" component={Home} />
        <Stack.Screen name="works" component={Page} initialParams={{ component: 'Works' }} />
        <Stack.Screen name="user" component={Page} />
        <Stack.Screen name="about" component={Page} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
});

it('navigate returns to an open screen with the same name and new params, or opens one', () => {
  act(() => handles.IndexTab.navigate('works', { id: 1 }));
  act(() => handles.works.navigate('user'));
  act(() => handles.user.navigate('works', { id: 2 }));
  expect(openScreens()).toEqual(['homePage', 'works']);
  // `component` comes from the route's `initialParams`, and the new `id` 2 replaces 1.
  expect(openRoutes()[1].params).toEqual({ component: 'Works', id: 2 });
  act(() => handles.works.push('works', { id: 3 }));
  expect(openScreens()).toEqual(['homePage', 'works', 'works']);
  // The handles of both tabs and of the closed user screen must report the stack too, not the list
  // of tabs.
  for (const { openScreens: names } of Object.values(handles)) expect(names()).toEqual(openScreens());
});

it('navigate opens a tab of the home screen and closes the screens above it', () => {
  act(() => handles.IndexTab.navigate('works'));
  act(() => handles.works.navigate('IndexMessages', { filter: 'system' }));
  expect(openScreens()).toEqual(['homePage']);
  expect(root.getCurrentRoute()).toMatchObject({ name: 'IndexMessages', params: { filter: 'system' } });
});

it('replace replaces its own screen, even if another has been opened above it', () => {
  act(() => handles.IndexTab.navigate('works'));
  act(() => handles.works.push('user'));
  // Without the stack's key as target, this would replace the top screen and leave homePage,
  // works, about.
  act(() => handles.works.replace('about'));
  expect(openScreens()).toEqual(['homePage', 'about', 'user']);
});

it('closes the screen with the given key, but never the first screen', () => {
  act(() => handles.IndexTab.navigate('works'));
  act(() => handles.works.navigate('user'));
  const [, works] = openRoutes();
  act(() => handles.user.goBack(works.key));
  expect(openScreens()).toEqual(['homePage', 'user']);
  // Only one screen lies above the first, so a count of 5 closes just that one.
  act(() => handles.user.pop(5));
  expect(openScreens()).toEqual(['homePage']);
});

it('closes screens by name, also below another screen', () => {
  act(() => handles.IndexTab.navigate('works'));
  act(() => handles.works.navigate('user'));
  act(() => handles.user.push('works'));
  act(() => handles.works.push('about'));
  // `homePage` is skipped as the lowest route. Both `works` screens are closed by their keys, so
  // removing one doesn't misdirect the removal of the other.
  act(() => expect(handles.about.close(['homePage', 'works'])).toBe(true));
  expect(openScreens()).toEqual(['homePage', 'user', 'about']);
  expect(handles.about.close(['works'])).toBe(false);
});
