/** Signs in again whoever was signed in when the app was closed, and asks the server whether that still holds. */
import type { LoginRecord } from '@/api/people';
import { elapsed } from '@/platform/clock';
import { ForbiddenStorage } from '@/platform/failures';
import { Constants } from '@/services/Constants';
import { Tools } from '@/services/Tools';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

const { userActions } = StoreActions;

/** Milliseconds. */
const nextTry = 10_000;

/** `pause` in milliseconds: before the next try, when the store doesn't answer. */
export async function restoreLogin(pause = 1000): Promise<void> {
  let user: LoginRecord;
  try {
    user = await User.checkLogin();
  } catch (failure: any) {
    const isAnswered = failure?.message === 'Not Login' || failure instanceof ForbiddenStorage;
    // A browser may take long to open its database, or never do. Whoever signs in meanwhile stays.
    if (!isAnswered) setTimeout(() => User.isLogin || restoreLogin(1.5 * pause), pause);
    return;
  }
  AppStore.dispatch(userActions.setUser({ user, isLogin: true }));
  setTimeout(() => {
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
    // Without an answer there is no chat yet, and no live notices: the app was opened without a network.
    if (!failure?.result) setTimeout(() => User.isLogin && User.token === token && refreshProfile(), nextTry);
  }
}

/** The sign-in that was asked about last, and when. */
let asked: { token: string | null; time: number } | undefined;

/** After a refusal: finds out whether the sign-in still holds, and signs out when it doesn't. Most have another reason. */
export async function checkSignIn(isSure: boolean): Promise<void> {
  const { token } = User;
  if (!isSure && asked?.token === token && elapsed() - asked.time < 60_000) return;
  asked = { token, time: elapsed() };
  await User.getUserInfo().catch((failure) => signOutIfOver(token, failure));
}

/** Whoever signs out, or in as somebody else, does so in all tabs of the browser: each finds out when it is looked at. */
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
  // After a new password, also one set in another tab, this one goes on with the new token.
  await User.renewToken().catch(() => undefined);
  // A refusal of somebody who has left since says nothing about the person who is here now.
  if (User.token === token) signOut(failure);
}

/** A banned user is told nothing. */
function signOut({ banned, message }: { banned?: boolean; message?: string }) {
  User.isEnding = true;
  AppStore.dispatch(userActions.logout());
  User.logout('refused');
  setTimeout(() => {
    User.isEnding = false;
    if (!banned) Tools.alert('提示信息', message);
  }, 1000);
}
