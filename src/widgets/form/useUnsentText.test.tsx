import { act, renderHook } from '@testing-library/react-native';

import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { useUnsentText } from './useUnsentText';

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
    act(() => signIn(userId));
    expect(result.current.text).toBe(text);
    rerender({});
    expect(result.current.text).toBe(text);
    // The hook looks for a stored text and finds none, which must not undo the next change of the user.
    await act(() => jest.advanceTimersByTimeAsync(0));
  }
});
