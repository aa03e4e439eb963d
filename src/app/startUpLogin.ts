/**
 * Restores the sign-in from the previous session when the app starts, and asks the service whether the sign-in is still
 * valid.
 */
import type { LoginRecord } from '@/api/people';
import { elapsed } from '@/platform/clock';
import { ForbiddenStorage } from '@/platform/failures';
import { Constants } from '@/services/Constants';
import { Tools } from '@/services/Tools';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

const { userActions } = StoreActions;

/** Milliseconds until the profile is requested again after a request without a response. */
const nextTry = 10_000;

/** Restores the stored sign-in. If local storage can't be read, retries after `pause` milliseconds. */
export async function restoreLogin(pause = 1000): Promise<void> {
  let user: LoginRecord;
  try {
    user = await User.checkLogin();
  } catch (failure: any) {
    const isAnswered = failure?.message === 'Not Login' || failure instanceof ForbiddenStorage;
    // Some browsers take long to open their database or never do. A user who has signed in meanwhile stays signed in.
    if (!isAnswered) setTimeout(() => User.isLogin || restoreLogin(1.5 * pause), pause);
    return;
  }
  AppStore.dispatch(userActions.setUser({ user, isLogin: true }));
  setTimeout(() => {
    // If the sign-in has expired, the response to another request may already have signed the user out.
    if (!User.isLogin) return;
    refreshProfile();
    EventEmitter.emit('startup-user-login');
  }, 100);
}

async function refreshProfile() {
  const token = User.token;
  try {
    const user = await User.getUserInfo({ type: 'launchApp' });
    const isCurrent = () => User.isLogin && User.token === user.token;
    if (!isCurrent()) return;
    if (!Constants.isPro) {
      IMClient.login({ chatId: user.chatId }).catch(() => undefined);
      setTimeout(() => {
        if (isCurrent()) EventEmitter.emit('user-login', user);
      }, 5000);
    }
    AppStore.dispatch(userActions.saveUser({ user, isLogin: true }));
  } catch (failure: any) {
    signOutIfOver(token, failure);
    // The request got no response: the app was opened without a network connection. Retries, because chat and push
    // notifications connect only after a response.
    if (!failure?.result) setTimeout(() => User.isLogin && User.token === token && refreshProfile(), nextTry);
  }
}

/** The token whose validity was last checked with the service, and the time of that check in milliseconds. */
let asked: { token: string | null; time: number } | undefined;

/**
 * Called after the service has refused a request. Finds out whether the sign-in is still valid, and signs the user out
 * if not. Most refusals have other reasons, so the same sign-in is checked at most once a minute unless `isSure` is
 * true.
 */
export async function checkSignIn(isSure: boolean): Promise<void> {
  const { token } = User;
  if (!isSure && asked?.token === token && elapsed() - asked.time < 60_000) return;
  asked = { token, time: elapsed() };
  await User.getUserInfo().catch((failure) => signOutIfOver(token, failure));
}

/**
 * Signing out, or signing in as another user, affects all tabs of a browser. Each tab follows when it becomes visible.
 */
export async function followOtherTabs(state: 'background' | 'active'): Promise<void> {
  if (state !== 'active' || !User.isLogin) return;
  const user = await User.getSuccessor().catch(() => undefined);
  if (user) {
    AppStore.dispatch(userActions.setUser({ user, isLogin: true }));
    User.saveToken(user, 'login');
  } else if (user === null) {
    AppStore.dispatch(userActions.logout());
    User.logout('followed');
  }
}

async function signOutIfOver(token: string | null, failure: any) {
  if (!failure?.banned && !failure?.forceLogout) return;
  // A new password, which may have been set in another tab, also changes the token. This tab continues with the new
  // token.
  await User.renewToken().catch(() => undefined);
  // If another user has signed in since the request was sent, its refusal doesn't concern that user.
  if (User.token === token) signOut(failure);
}

/** Signs the user out and shows the service's message, except to banned users. */
function signOut({ banned, message }: { banned?: boolean; message?: string }) {
  User.isEnding = true;
  AppStore.dispatch(userActions.logout());
  User.logout('refused');
  setTimeout(() => {
    User.isEnding = false;
    if (!banned) Tools.alert('提示信息', message);
  }, 1000);
}
