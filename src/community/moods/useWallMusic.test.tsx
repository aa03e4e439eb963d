import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';

import { audio } from '@/platform/audio';

import { useWallMusic } from './useWallMusic';

jest.mock('@/platform/audio', () => ({ audio: { open: jest.fn() } }));

test('repeats the tune only while the wall is visible', () => {
  jest.useFakeTimers();
  let end = (_hasFailed = false) => {};
  const sounding = new Set<string>();
  jest.mocked(audio.open).mockImplementation((address, options) => {
    end = (hasFailed = false) => {
      sounding.delete(address);
      options?.onStop?.(hasFailed);
    };
    return {
      play: () => void sounding.add(address),
      pause: () => void sounding.delete(address),
      release: () => void sounding.delete(address),
    };
  });
  const onFail = jest.fn();
  function Wall() {
    useWallMusic('rain.mp3', true, onFail);
    return null;
  }
  const root = createNavigationContainerRef<Record<string, undefined>>();
  const Stack = createStackNavigator();
  render(
    <NavigationContainer ref={root}>
      <Stack.Navigator>
        <Stack.Screen name="wall" component={Wall} />
        <Stack.Screen name="detail">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const heard = () => [...sounding];
  expect(heard()).toEqual(['rain.mp3']);
  act(() => end());
  expect(heard()).toEqual([]);
  act(() => jest.advanceTimersByTime(300));
  expect(heard()).toEqual(['rain.mp3']);

  // Another screen covers the wall during the pause between two repetitions.
  act(() => end());
  act(() => root.navigate('detail'));
  act(() => jest.advanceTimersByTime(1000));
  expect(heard()).toEqual([]);
  act(() => root.goBack());
  expect(heard()).toEqual(['rain.mp3']);

  expect(onFail).not.toHaveBeenCalled();

  // The music file no longer exists.
  act(() => end(true));
  act(() => jest.advanceTimersByTime(1000));
  expect(heard()).toEqual([]);
  expect(onFail).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
