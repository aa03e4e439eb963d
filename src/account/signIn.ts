import type { ThirdPartySignIn } from '@/api/account';
import type { LoginRecord } from '@/api/people';
import { ask } from '@/models/ask';
import { wait } from '@/platform/promises';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';
import { Screen } from '@/theme/Screen';

/**
 * Handles the response to a sign-in: stores the user and returns to the screen that required the sign-in, which `from`
 * identifies.
 */
export async function handleResponse(answer: ThirdPartySignIn, from?: string): Promise<void> {
  const { user, requireSetUsername, newUser } = answer;
  if (!user?.token) throw answer;
  const navigator = new Navigator();
  if (requireSetUsername) {
    navigator.push('profileModal', { from, user });
    return;
  }
  if (newUser) {
    beginSignUp(user, from);
    return;
  }
  AppStore.dispatch(StoreActions.userActions.setUser({ user, isLogin: true }));
  User.saveToken(user, 'login');
  if (from !== 'userHome') {
    navigator.popBeforeLogin();
    return;
  }
  // The tab needs a moment to update after the user has changed.
  await wait(500);
  navigator.push('IndexUserHome', { login: Date.now(), force: true });
}

export async function signInWithPassword(mobile: string, password: string, from?: string): Promise<void> {
  const data = { mobile, password, screen: { width: Screen.width, height: Screen.height } };
  await handleResponse(await ask(API.login, data), from);
}

/** Opens the first of the steps that complete a new account. */
export function beginSignUp(user: LoginRecord, from?: string): void {
  AppStore.dispatch(StoreActions.userActions.saveUser({ user, isLogin: true }));
  IMClient.login({ chatId: user.chatId }).catch(() => undefined);
  new Navigator().push('register3', { from });
}

/** Ends the registration. Other parts of the app are only now notified that a user has signed in. */
export function finishSignUp(from?: string): void {
  new Navigator().popBeforeLogin();
  setTimeout(() => {
    if (from === 'userHome') new Navigator().push('IndexUserHome', { force: true });
    EventEmitter.emit('user-login', 'register');
  }, 500);
}
