import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render, renderHook } from '@testing-library/react-native';
import { useState } from 'react';

import type { LoginRecord } from '@/api/people';
import { backKey } from '@/platform/backKey';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { useBack, useFocus } from './screenHooks';
import { useLoad } from './useLoad';

jest.mock('@/platform/backKey', () => ({ backKey: { addListener: jest.fn() } }));

test('useFocus and useBack notify a screen only while it is visible', () => {
  let listeners: (() => boolean)[] = [];
  jest.mocked(backKey.addListener).mockImplementation((listener) => {
    listeners.push(listener);
    return () => void (listeners = listeners.filter((each) => each !== listener));
  });
  const told: string[] = [];
  let open = (_: boolean) => {};
  function First() {
    const [isOpen, setOpen] = useState(false);
    open = setOpen;
    useFocus(() => {
      told.push('focus');
      return () => void told.push('blur');
    });
    useBack(() => isOpen);
    return null;
  }
  const root = createNavigationContainerRef<Record<string, undefined>>();
  const Stack = createStackNavigator();
  render(
    <NavigationContainer ref={root}>
      <Stack.Navigator>
        <Stack.Screen name="first" component={First} />
        <Stack.Screen name="second">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const press = () => listeners.map((listener) => listener());
  expect(press()).toEqual([false]);
  act(() => open(true));
  expect(press()).toEqual([true]);
  act(() => root.navigate('second'));
  expect(press()).toEqual([]);
  act(() => root.goBack());
  expect(press()).toEqual([true]);
  expect(told).toEqual(['focus', 'blur', 'focus']);
});

describe('useLoad', () => {
  /** The pending requests. Each test resolves or rejects them itself. */
  const requests: { resolve(value: string): void; reject(): void }[] = [];
  const load = () => new Promise<string>((resolve, reject) => requests.push({ resolve, reject }));
  const open = () => renderHook(({ id }: { id: number }) => useLoad(load, id), { initialProps: { id: 1 } });
  beforeEach(() => requests.splice(0));

  it('returns the value of the latest request, whichever response arrives last', async () => {
    const { result, rerender } = open();
    rerender({ id: 2 });
    await act(async () => requests[1].resolve('二'));
    await act(async () => requests[0].resolve('一'));
    expect(result.current).toMatchObject({ value: '二', isLoading: false });
    rerender({ id: 3 });
    expect(result.current).toMatchObject({ value: undefined, isLoading: true });
  });

  it('keeps the value during a reload, even if the reload fails', async () => {
    const { result } = open();
    await act(async () => requests[0].resolve('一'));
    act(() => result.current.refresh());
    expect(result.current).toMatchObject({ value: '一', isLoading: true, isRefreshing: true });
    await act(async () => requests[1].reject());
    expect(result.current).toMatchObject({ value: '一', isLoading: false, isRefreshing: false, hasFailed: true });
  });

  const signIn = (userid: number) =>
    act(() => AppStore.dispatch(StoreActions.userActions.setUser({ user: { userid, token: 'a' } as LoginRecord })));

  it('reloads when a guest who received no value signs in', async () => {
    const { result } = open();
    await act(async () => requests[0].resolve(undefined!));
    expect(result.current).toMatchObject({ value: undefined, isLoading: false });
    signIn(1);
    await act(async () => requests[1].resolve('自己的'));
    expect(result.current.value).toBe('自己的');
    act(() => AppStore.dispatch(StoreActions.userActions.logout()));
  });

  it('keeps the value while it loads again for a guest who signs in, but discards it when the user changes', async () => {
    const { result } = open();
    await act(async () => requests[0].resolve('客'));
    signIn(2);
    expect([result.current.value, requests.length]).toEqual(['客', 2]);
    await act(async () => requests[1].reject());
    expect(result.current).toMatchObject({ value: '客', isLoading: false, hasFailed: false });
    act(() => result.current.reload());
    await act(async () => requests[2].resolve('余额一'));
    signIn(3);
    expect(result.current).toMatchObject({ value: undefined, isLoading: true });
    await act(async () => requests[3].resolve('余额二'));
    expect(result.current).toMatchObject({ value: '余额二', isLoading: false });
  });
});
