import type { NavigationHandle, RouteParams } from './NavigationHandle';
import { NavigationStack } from './NavigationStack';
import type { Move, ParamsFor, ParamsOf, RouteName } from './routes';

export interface MoveParams {
  /** Moves from a screen that has left too, and without asking for a sign-in. */
  force?: boolean;
}

const MOVE_GUARD = 300;

/** There is one of each of these: asked for again it comes back, and what lies above it closes. */
const isSingle = (route: string) =>
  route.startsWith('Index') || ['homePage', 'homePagePro', 'preLogin'].includes(route);

/** Routes for signed-in users, and what the sign-in entry is told when others ask for them. */
const signInParams: Partial<Record<RouteName, ParamsOf<'preLogin'>>> = {
  IndexUserHome: { from: 'userHome' },
  userIndex: { from: 'userHome' },
  IndexMessages: { from: 'userHome' },
  logoList: undefined,
  qrList: undefined,
  qrUploader: undefined,
  logoUploader: undefined,
};

/**
 * A screen's way to other screens. A second push within 300 ms is dropped, and a second pop, whichever
 * screen it comes from. What was just opened may close at once: a choice was quick, or an answer has come.
 * A screen that has left no longer moves anything unless it says so.
 */
export class Navigator {
  componentUnmount = false;

  constructor(public navigator: NavigationHandle | null = NavigationStack.navigator) {}

  /** A covered screen keeps its own handle; the one in front also lends it to code outside screens. */
  setNavigator(handle: NavigationHandle): void {
    this.navigator = handle;
    if (handle.isFocused()) NavigationStack.navigator = handle;
  }

  setComponentUnmount(hasLeft = true): void {
    this.componentUnmount = hasLeft;
  }

  /** Opens a new screen; what is open, such as an editor with its picture, stays below it. */
  push<Name extends RouteName>(route: Name, ...rest: [...ParamsFor<Name>, evenIfUnmounted?: boolean]): void {
    const [params = {}, evenIfUnmounted] = rest as unknown as [MoveParams?, boolean?];
    const handle = this.takeGuardedHandle('push');
    if (!handle) return;
    const asked = route === 'IndexDiscover' ? 'IndexTab' : route;
    const move = (to: RouteName, given?: object) =>
      (isSingle(to) ? handle.navigate : handle.push)(to, ...([given] as unknown as ParamsFor<RouteName>));

    if (params.force) {
      move(asked, params);
    } else if (!this.componentUnmount || evenIfUnmounted) {
      if (asked in signInParams && !User.isLogin) {
        move('preLogin', signInParams[asked]);
      } else {
        move(asked, params);
      }
    }
  }

  /** Answers whether the screen closes. */
  pop(force = false): boolean {
    const handle = this.takeGuardedHandle('pop');
    if (!handle || (this.componentUnmount && !force)) return false;
    handle.pop();
    return true;
  }

  replace: Move = (route, ...params) => {
    if (!this.componentUnmount) this.handle()?.replace(route, ...params);
  };

  popTop(force = false): void {
    const handle = this.handle();
    if (!handle || (this.componentUnmount && !force)) return;
    handle.popToTop();
  }

  /** Back to the newest screen of this name. */
  popTo(route: RouteName): void {
    if (!this.componentUnmount) this.popN(this.countFrom(route) - 1);
  }

  popN(count: number): void {
    if (count > 0) this.handle()?.pop(count);
  }

  /** Closes the sign-in entry and all that lies above it. */
  popBeforeLogin(): void {
    this.popN(this.countFrom('preLogin'));
  }

  /** How many screens are open from the newest one of this name on; 0 when there is none. */
  private countFrom(route: RouteName): number {
    const open = this.handle()?.openScreens() ?? [];
    const place = open.lastIndexOf(route);
    return place < 0 ? 0 : open.length - place;
  }

  /** Gives the current screen new params. */
  refresh(params: RouteParams): void {
    if (!this.componentUnmount) this.handle()?.setParams(params);
  }

  /** The name of the screen before the current one. */
  getPrevious(): string | undefined {
    return this.handle()?.openScreens().at(-2);
  }

  goBack(key?: string): void {
    this.handle()?.goBack(key);
  }

  jumpTo: Move = (route, ...params) => this.handle()?.jumpTo(route, ...params);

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
