/*
 * Checks the lock of `useSend` against a fake navigation screen, whose focus the test switches by
 * hand.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { useSend } from './useSend';

test('a form that has opened another screen sends nothing until it is visible again', async () => {
  let isFocused = true;
  let comeBack = () => {};
  const screen: any = {
    isFocused: () => isFocused,
    // Keeps the focus listener, so that the test can call it later as `comeBack`.
    addListener: (_: string, listener: () => void) => ((comeBack = listener), () => undefined),
  };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <NavigationContext value={screen}>{children}</NavigationContext>
  );
  const { result } = renderHook(() => useSend(), { wrapper });
  const request = jest.fn(async () => {});
  const press = () => act(() => result.current.send(request));

  await press();
  await press();
  expect(request).toHaveBeenCalledTimes(2);
  // The third request loses the focus while it runs, so the lock stays closed and the fourth press
  // is dropped.
  request.mockImplementation(async () => void (isFocused = false));
  await press();
  await press();
  expect(request).toHaveBeenCalledTimes(3);
  isFocused = true;
  // Changing `isFocused` alone releases nothing; the lock opens when the listener runs.
  comeBack();
  await press();
  expect(request).toHaveBeenCalledTimes(4);
});
