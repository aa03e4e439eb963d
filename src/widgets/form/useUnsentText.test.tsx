/*
 * Checks that `useUnsentText` keeps a separate text for each user and brings back a text whose
 * sending failed. The first test switches between users, the second settles requests by hand to
 * control when a failure arrives. Fake timers let both tests decide when delayed work runs.
 */
import { act, renderHook } from '@testing-library/react-native';

import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { useUnsentText } from './useUnsentText';

/**
 * Sets the global `User` and the store together, so that both name the same user.
 */
function signIn(user_id: number) {
  globalThis.User = { isLogin: true, user_id } as typeof User;
  const user = { user_id, username: '', avatar: '', token: `of ${user_id}` };
  AppStore.dispatch(StoreActions.userActions.setUser({ user }));
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a field shows the text of the user who is signed in, also after it has rendered again', async () => {
  signIn(7);
  const { result, rerender } = renderHook(() => useUnsentText('mood'));
  await act(() => jest.advanceTimersByTimeAsync(0));
  act(() => result.current.write('月落'));
  for (const [userId, text] of [
    [8, ''],
    [7, '月落'],
    [8, ''],
  ] as const) {
    // The text is checked before and after `rerender`, so a wrong value can't hide behind a later
    // render.
    act(() => signIn(userId));
    expect(result.current.text).toBe(text);
    rerender({});
    expect(result.current.text).toBe(text);
    // The hook looks for a stored text and finds none, which must not undo the next change of the user.
    await act(() => jest.advanceTimersByTimeAsync(0));
  }
});

test('a text that couldn’t be sent returns to the open form, unless the next one has been written there', async () => {
  signIn(9);
  const { result } = renderHook(() => useUnsentText('mood'));
  // Holds the callbacks of the latest request, which stays pending until the test calls one of
  // them.
  let answer: Record<'resolve' | 'reject', () => void>;
  const request = () => new Promise<void>((resolve, reject) => (answer = { resolve, reject }));
  // `void` keeps `act` from waiting for the pending request, and the catch stops its rejection
  // from failing the test.
  const send = () => act(() => void result.current.send(request).catch(() => undefined));
  const shown = () => [result.current.text, result.current.sent];

  act(() => result.current.write('江枫'));
  send();
  expect(shown()).toEqual(['', '江枫']);
  await act(async () => answer.reject());
  expect(shown()).toEqual(['江枫', undefined]);

  send();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // The new text is written while the first is still being sent, so the failure below must not
  // overwrite it.
  act(() => result.current.write('渔火'));
  await act(async () => answer.reject());
  expect(shown()).toEqual(['渔火', undefined]);
  send();
  // Once the newer text is sent, the field is free and the failed one returns to it.
  await act(async () => answer.resolve());
  expect(shown()).toEqual(['江枫', undefined]);
});
