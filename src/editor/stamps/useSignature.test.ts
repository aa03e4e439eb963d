/*
 * Checks when the signature takes over the name of the account: only if it was loaded for a guest
 * and has no name.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { User } from '@/models/User';
import { Config } from '@/services/Config';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { useSignature } from './useSignature';

const account = { user_id: 7, userid: 7, username: '沈砚秋', token: 'token' };

/**
 * Both steps are needed: the hook reads the name from the store, but `isLogin` from the global
 * `User`.
 */
function signIn() {
  AppStore.dispatch(StoreActions.userActions.setUser({ user: account as never, isLogin: true }));
  User.prototype.saveToken.call(globalThis.User, account as never, 'login');
}

beforeEach(() => {
  globalThis.User = new User();
  AppStore.dispatch(StoreActions.userActions.logout());
});

it.each([
  ['adds the name of the account to the signature of a guest', '', '沈砚秋'],
  ['keeps the name that a guest has entered', '晚晴', '晚晴'],
])('%s', async (_, entered, expected) => {
  await Config.setWaterMark({ enabled: true, type: 3, username: entered });
  const { result } = renderHook(useSignature);
  // The settings must have been loaded before the sign-in. Otherwise they would count as those of
  // a signed-in user, and no name would be added.
  await waitFor(() => expect(result.current).toMatchObject({ type: 3, username: entered }));
  await act(async () => signIn());
  expect(result.current).toMatchObject({ type: 3, username: expected });
});

it('stays without a name if a signed-in user has removed it', async () => {
  // Here the sign-in precedes the loading, so the empty name is taken as the user's choice.
  signIn();
  await Config.setWaterMark({ enabled: true, type: 3, username: '', signature: '于江南' });
  const { result } = renderHook(useSignature);
  await waitFor(() => expect(result.current).toMatchObject({ username: '', signature: '于江南' }));
});
