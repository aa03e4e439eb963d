import type { NavigationHandle, RouteParams } from './NavigationHandle';
import { NavigationStack } from './NavigationStack';
import type { Move, ParamsFor, ParamsOf, RouteName } from './routes';

export interface MoveParams {
  /** If true, the move also works after its screen has been covered or unmounted, and without signing in. */
  force?: boolean;
}

const MOVE_GUARD = 300;

/**
 * Returns whether a route can only be open once. Pushing such a route again returns to its screen and closes all
 * screens above.
 */
const isSingle = (route: string) =>
  route.startsWith('Index') || ['homePage', 'homePagePro', 'preLogin'].includes(route);

/** Routes that require a sign-in, with the params for the sign-in screen that signed-out users see instead. */
const signInParams: Partial<Record<RouteName, ParamsOf<'preLogin'>>> = {
  IndexUserHome: { from: 'userHome' },
  userIndex: { from: 'userHome' },
  IndexMessages: { from: 'userHome' },
  logoList: undefined,
  qrList: undefined,
  qrUploader: undefined,
  logoUploader: undefined,
};

/** The screens in which a user signs in or registers. */
// prettier-ignore
const signInScreens: readonly RouteName[] = [
  'preLogin', 'login', 'register', 'loginSMS', 'register2', 'loginBindAccount', 'profileModal', 'forgetPwd', 'forgetPwd2',
  'register3', 'register4',
];

/**
 * Opens and closes screens on behalf of one screen. A second push within 300 ms is ignored, even from another screen,
 * because it comes from a double tap; the same applies to `pop`. But a screen may close right after it has opened,
 * because the user was quick or a response has arrived.
 *
 * While its screen is covered, and after it has been unmounted, a `Navigator` opens and closes nothing unless it is
 * forced: nobody can tap in that screen, so a response or a timer has come too late. `new Navigator()` belongs to the
 * screen that is visible at that moment. Create it when the user taps, before waiting for anything.
 */
export class Navigator {
  componentUnmount = false;

  constructor(public navigator: NavigationHandle | null = NavigationStack.navigator) {}

  /**
   * Sets the navigation handle of this screen. If the screen is visible, code outside of screens uses the same handle.
   */
  setNavigator(handle: NavigationHandle): void {
    this.navigator = handle;
    if (handle.isFocused()) NavigationStack.navigator = handle;
  }

  setComponentUnmount(hasLeft = true): void {
    this.componentUnmount = hasLeft;
  }

  /**
   * Opens a new screen. The current screen, such as an editor with its picture, stays open below. `isForced` opens it
   * even if the current screen has been covered or unmounted.
   */
  push<Name extends RouteName>(route: Name, ...rest: [...ParamsFor<Name>, isForced?: boolean]): void {
    const [params = {}, isForced] = rest as unknown as [MoveParams?, boolean?];
    if (!this.mayMove(isForced || params.force)) return;
    const handle = this.takeGuardedHandle('push');
    if (!handle) return;
    const asked = route === 'IndexDiscover' ? 'IndexTab' : route;
    const move = (to: RouteName, given?: object) =>
      (isSingle(to) ? handle.navigate : handle.push)(to, ...([given] as unknown as ParamsFor<RouteName>));

    if (asked in signInParams && !params.force && !User.isLogin) {
      move('preLogin', signInParams[asked]);
    } else {
      move(asked, params);
    }
  }

  /** Closes the current screen. Returns false if the call was ignored. */
  pop(force = false): boolean {
    const handle = this.mayMove(force) ? this.takeGuardedHandle('pop') : null;
    if (!handle) return false;
    handle.pop();
    return true;
  }

  /** Replaces this screen, even if other screens have been opened above it meanwhile. */
  replace: Move = (route, ...params) => {
    if (!this.componentUnmount) this.handle()?.replace(route, ...params);
  };

  popTop(force = false): void {
    if (this.mayMove(force)) this.handle()?.popToTop();
  }

  /** Returns to the topmost screen with this name. */
  popTo(route: RouteName): void {
    this.popN(this.countFrom(route) - 1);
  }

  /** Closes this screen and those below it. Returns false if the call was ignored. */
  popN(count: number): boolean {
    const handle = count > 0 && this.mayMove() ? this.handle() : null;
    handle?.pop(count);
    return handle !== null;
  }

  /**
   * Closes all open screens with these names, such as the steps of a form, but no screen that the user has opened above
   * them. Returns false if none was open, or if this navigator's screen has been closed.
   */
  close(routes: readonly RouteName[]): boolean {
    return !this.componentUnmount && (this.handle()?.close(routes) ?? false);
  }

  /** Returns whether the visible screen belongs to the sign-in. */
  isSigningIn(): boolean {
    return signInScreens.includes(this.handle()?.openScreens().at(-1) as RouteName);
  }

  /** Closes the sign-in screens. Returns false if the user has already closed them. */
  popBeforeLogin(): boolean {
    return this.close(signInScreens);
  }

  /**
   * Returns how many screens are open above the topmost screen with this name, including that screen. Returns 0 if
   * there is none.
   */
  private countFrom(route: RouteName): number {
    const open = this.handle()?.openScreens() ?? [];
    const index = open.lastIndexOf(route);
    return index < 0 ? 0 : open.length - index;
  }

  /** Updates the params of the current screen. */
  refresh(params: RouteParams): void {
    if (!this.componentUnmount) this.handle()?.setParams(params);
  }

  /** Returns the name of the screen below the current one. */
  getPrevious(): string | undefined {
    return this.handle()?.openScreens().at(-2);
  }

  goBack(key?: string): void {
    this.handle()?.goBack(key);
  }

  jumpTo: Move = (route, ...params) => {
    if (this.mayMove()) this.handle()?.jumpTo(route, ...params);
  };

  /**
   * Returns whether the user sees the screen of this navigator. Right after a screen has been closed, the shared handle
   * is still that of the closed screen, whose callbacks may open the next screen.
   */
  isVisible(): boolean {
    const { navigator, componentUnmount } = this;
    const isInFront = !navigator || navigator === NavigationStack.navigator || navigator.isFocused();
    return isInFront && !componentUnmount;
  }

  private mayMove(isForced = false): boolean {
    return isForced || this.isVisible();
  }

  private handle(): NavigationHandle | null {
    return this.navigator ?? NavigationStack.navigator;
  }

  private takeGuardedHandle(kind: 'push' | 'pop'): NavigationHandle | null {
    const handle = this.handle();
    if (!handle || NavigationStack.justMoved.has(kind)) return null;
    NavigationStack.justMoved.add(kind);
    setTimeout(() => NavigationStack.justMoved.delete(kind), MOVE_GUARD);
    return handle;
  }
}
