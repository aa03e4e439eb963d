import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render, screen } from '@testing-library/react-native';

import { RefreshableView } from '@/widgets/RefreshableView';

import UserFollows from './UserFollows';

jest.useFakeTimers();

it.each([
  ['comes back from', false],
  ['has come back from', true],
])('keeps its rows and adds the person followed when the user %s another page', async (_, hasReturned) => {
  let newest = 100;
  const getFollows = async ({ page }: { page: number }) =>
    Array.from({ length: 20 }, (_, index) => ({ user_id: newest - 20 * page - index, username: '' }));
  Object.assign(globalThis, { User: { getFollows } });
  const root = createNavigationContainerRef<Record<string, undefined>>();
  const Stack = createStackNavigator();
  render(
    <NavigationContainer ref={root}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="follows">{() => <UserFollows followType="follows" />}</Stack.Screen>
        <Stack.Screen name="person">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(async () => {});
  const list = () => screen.UNSAFE_getByType(RefreshableView).props;
  await act(async () => list().onInfinite!());
  const before = list().data;

  act(() => root.navigate('person'));
  if (hasReturned) act(() => root.goBack());
  newest++;
  await act(async () => EventEmitter.emit('user-follow', [newest - 20]));
  expect(list().data).toEqual([{ user_id: 81, username: '' }, ...before.slice(0, -1)]);
});
