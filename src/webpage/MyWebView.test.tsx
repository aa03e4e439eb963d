/*
 * Runs `MyWebView` with a `WebPage` mock that draws nothing. The tests read the props of the
 * mock's last call: the address shows what would be loaded, and calling `onMessage` plays the part
 * of the page.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';

import { User } from '@/models/User';
import { WebPage } from '@/platform/WebPage';
import { isOwnPage } from '@/services/ownPages';

import { renderScreen } from '../../test/renderScreen';
import MyWebView from './MyWebView';

// Jest hoists these mocks above the imports, so `MyWebView` already receives them.
jest.mock('@/platform/WebPage', () => ({ WebPage: jest.fn(() => null) }));
jest.mock('@/services/ownPages');

test('a page that has requested a sign-in is loaded again with the signed-in user', async () => {
  jest.mocked(isOwnPage).mockReturnValue(true);
  globalThis.User = new User();
  renderScreen(<MyWebView url="https://quillet.example/shop" />, {});
  // A function, because each check needs the address of the latest render.
  const address = () => jest.mocked(WebPage).mock.lastCall![0].uri;
  expect(address()).toContain('token=null');
  await act(async () => globalThis.User.saveToken({ user_id: 7, username: '', avatar: '', token: 'of-7' }));
  expect(address()).toContain('userid=7&user_id=7&token=of-7');
});

test('a page that opens a screen on top of itself and then asks to be closed closes only itself', () => {
  const root = createNavigationContainerRef<Record<string, undefined>>();
  const Stack = createStackNavigator();
  render(
    <NavigationContainer ref={root}>
      <Stack.Navigator>
        <Stack.Screen name="home">{() => null}</Stack.Screen>
        <Stack.Screen name="webview">{() => <MyWebView url="https://quillet.example/event" />}</Stack.Screen>
        <Stack.Screen name="works">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  act(() => root.navigate('webview'));
  // Taken while the web view is on top, so the messages come from a page that `works` then covers.
  // `pop` is handled before the check for own pages, so this test doesn't set up `isOwnPage`.
  const { onMessage } = jest.mocked(WebPage).mock.lastCall![0];
  act(() => root.navigate('works'));
  // Some web pages send the message to close themselves twice.
  for (let turn = 0; turn < 2; turn++) act(() => onMessage!('{"type":"pop"}', 'https://quillet.example'));
  // The second message must not remove `works` or `home`.
  expect(root.getRootState()!.routes.map(({ name }) => name)).toEqual(['home', 'works']);
});
