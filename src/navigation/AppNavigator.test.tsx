/*
 * Renders the whole navigator with two screens mocked, and drives it through the navigation handle
 * that the splash screen receives. The mocks store their latest props in one object that outlives
 * each test, so the first test has to run before a web page has been shown. The last two tests
 * check the route names and the retry button without rendering the navigator.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { LazyScreen } from '@/kit/LazyScreen';
import { backKey } from '@/platform/backKey';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';
import { Siblings } from '@/services/Siblings';
import { deviceTools } from '@/services/tools/device';

import { AppNavigator } from './AppNavigator';
import { routeName } from './registry';
import { GestureDisabledScreens, Screens, VerticalScreens } from './Screens';

const shown: Record<string, any> = {};
/**
 * Jest moves `jest.mock` calls above the imports and rejects outer variables in their factories
 * unless the names begin with `mock`, hence this name.
 */
const mockScene = (name: string) => ({
  __esModule: true,
  default: (props: object) => {
    shown[name] = props;
    return null;
  },
});
jest.mock('@/home/Splash', () => mockScene('splash'));
jest.mock('@/webpage/MyWebView', () => mockScene('webview'));

/**
 * Waits in real time, because screens load asynchronously and a transition takes 200 ms.
 */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 300)));

it('opens the splash screen first, and passes its params to each screen', async () => {
  render(<AppNavigator />);
  await settle();
  expect(Object.keys(shown)).toEqual(['splash']);

  const splash: NavigationHandle = shown.splash.navigation;
  act(() => splash.navigate('webview', { url: '1', props: { url: '2', title: '3' } } as never));
  await settle();
  // The `url` given directly wins over the one in `props`, while `title` is taken from `props`.
  expect(shown.webview).toMatchObject({ url: '1', title: '3', isScene: true, routeName: 'webview' });
});

it('opens a screen for each web page, and returns to it if it is already open', async () => {
  render(<AppNavigator />);
  await settle();
  const open = async (url: string) => {
    act(() => shown.splash.navigation.navigate('webview', { url }));
    await settle();
    return [shown.splash.navigation.openScreens().length, shown.webview.url];
  };
  expect(await open('1')).toEqual([2, '1']);
  expect(await open('2')).toEqual([3, '2']);
  // Page 1 is still open below page 2, so returning to it closes page 2: three screens become two.
  expect(await open('1')).toEqual([2, '1']);
});

it('closes overlays, then screens with the back key, and exits the app only from the first screen', async () => {
  let press = () => false;
  // Captures the navigator's own listener, so that the test can press the key by calling it.
  jest.spyOn(backKey, 'addListener').mockImplementationOnce((listener) => {
    press = listener;
    return () => {};
  });
  const exitApp = jest.spyOn(deviceTools, 'exitApp').mockReturnValue(undefined);
  render(<AppNavigator />);
  await settle();
  act(() => shown.splash.navigation.navigate('webview', { url: '1' }));
  await settle();
  const open = () => shown.splash.navigation.openScreens();

  // Each press may take one step only: the first removes this overlay and leaves both screens
  // open.
  Siblings.show(null);
  act(() => void press());
  expect([Siblings.hasSiblings(), open()]).toEqual([false, ['splash', 'webview']]);
  act(() => void press());
  expect([exitApp.mock.calls.length, open()]).toEqual([0, ['splash']]);
  act(() => void press());
  expect(exitApp).toHaveBeenCalledTimes(1);
});

it('registers each route only once', () => {
  // A name in two registries, or two names with the same route, would make the set smaller than
  // the list.
  const routes = [Screens, VerticalScreens, GestureDisabledScreens].flatMap((registry) =>
    Object.keys(registry).map(routeName),
  );
  expect(new Set(routes).size).toBe(routes.length);
});

it('offers to retry when a screen failed to load', async () => {
  const page = { default: () => null };
  // Only the first call rejects, so the call after the press gets the page.
  const load = jest.fn(async () => page).mockRejectedValueOnce(new Error('Network Error'));
  render(<LazyScreen load={load} screenProps={{}} />);
  fireEvent.press(await screen.findByText('点击重新加载'));
  await settle();
  expect(load).toHaveBeenCalledTimes(2);
  expect(screen.queryByText('点击重新加载')).toBeNull();
});
