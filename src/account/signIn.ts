import type { ThirdPartySignIn } from '@/api/account';
import type { LoginRecord } from '@/api/people';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { NotRepeated } from '@/services/sendOnce';
import { Tools } from '@/services/Tools';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';
import { Screen } from '@/theme/Screen';

/**
 * Handles the response to a sign-in: stores the user and closes the sign-in screens. `from` identifies the screen that
 * required the sign-in. A user who has closed the sign-in before the response is signed in, too, and stays where they
 * are.
 */
export function handleResponse(answer: ThirdPartySignIn, from?: string): void {
  const { user, requireSetUsername, newUser } = answer;
  if (!user?.token) throw answer;
  const navigator = new Navigator();
  if (requireSetUsername) {
    if (navigator.isSigningIn()) navigator.push('profileModal', { from, user });
  } else if (newUser) {
    beginSignUp(user, from);
  } else if (!hasSignedInOtherwise()) {
    AppStore.dispatch(StoreActions.userActions.setUser({ user, isLogin: true }));
    User.saveToken(user, 'login');
    endSignIn(from);
  }
}

/** Whether the user has closed the sign-in before the response, and has signed in in another way since. */
const hasSignedInOtherwise = () => User.isLogin && !new Navigator().isSigningIn();

/** The user's latest attempt to sign in. */
let latest: { account?: string } = {};

/**
 * Awaits the response to an attempt to sign in. `account` is the mobile number that the user has entered, or the
 * company whose account they use; without it, the attempt continues the previous one. Users can go back before the
 * response and try again. Once they have tried another account, this attempt doesn't count, whichever response comes
 * first. A failure is only shown if the attempt is the latest one, and no other has signed the user in.
 */
export async function awaitSignIn<Answer>(response: Promise<Answer>, account = latest.account): Promise<Answer> {
  const attempt = { account };
  latest = attempt;
  try {
    const answer = await response;
    if (latest.account === account) return answer;
  } catch (failure) {
    if (latest === attempt && !hasSignedInOtherwise()) throw failure;
  }
  throw new NotRepeated();
}

export async function signInWithPassword(mobile: string, password: string, from?: string): Promise<void> {
  const data = { mobile, password, screen: { width: Screen.width, height: Screen.height } };
  handleResponse(await awaitSignIn(ask(API.login, data), mobile), from);
}

/**
 * Opens the first of the steps that complete a new account. If the user has left the sign-in, the steps are skipped.
 * Sex and birthday can still be entered in the profile.
 */
export function beginSignUp(user: LoginRecord, from?: string): void {
  if (hasSignedInOtherwise()) return;
  AppStore.dispatch(StoreActions.userActions.saveUser({ user, isLogin: true }));
  IMClient.login({ chatId: user.chatId }).catch(() => undefined);
  const navigator = new Navigator();
  if (navigator.isSigningIn()) navigator.push('register3', { from });
  else finishSignUp(from);
}

/** Ends the registration. Other parts of the app are only now notified that a user has signed in. */
export function finishSignUp(from?: string): void {
  endSignIn(from);
  EventEmitter.emit('user-login', 'register');
}

/** Closes the sign-in screens. Users who have already closed them are told that they are signed in. */
function endSignIn(from?: string): void {
  const navigator = new Navigator();
  // `push` would be ignored if the user has opened another step of the sign-in just before the response.
  if (from === 'userHome' && navigator.isSigningIn()) navigator.jumpTo('IndexUserHome', { login: Date.now() });
  else if (!navigator.popBeforeLogin()) Tools.toast('登录成功');
}
