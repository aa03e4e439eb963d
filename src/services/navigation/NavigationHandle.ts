/** The navigation functions of a screen, based on those of React Navigation. */
import { CommonActions, StackActions, type NavigationAction } from '@react-navigation/native';

import type { Unsubscribe } from '@/platform/contracts';

import type { Move, RouteName } from './routes';

export type RouteParams = Record<string, any>;

export interface NavigationHandle {
  /** Returns to an open screen with this name and passes the params to it. If there is none, opens a new screen. */
  navigate: Move;
  /** Always opens a new screen. */
  push: Move;
  /** Closes the top screen or several, but never the first one. */
  pop(count?: number): void;
  popToTop(): void;
  /**
   * Closes all open screens with these names, also below other screens, but never the first one. Returns false if none
   * is open.
   */
  close(names: readonly RouteName[]): boolean;
  /** Replaces this screen, even if other screens have been opened above it meanwhile. */
  replace: Move;
  setParams(params: RouteParams): void;
  /** Closes the screen with this key, or the current one. */
  goBack(key?: string): void;
  jumpTo: Move;
  isFocused(): boolean;
  /** The names of the open screens, from the lowest to the one on top. */
  openScreens(): string[];
  addListener(event: 'focus' | 'blur', listener: () => void): Unsubscribe;
}

/** The part of React Navigation's own `navigation` object that is used here. Stacks and tabs both have it. */
interface ContainerNavigation {
  dispatch(action: NavigationAction): void;
  navigateDeprecated(route: string, params?: RouteParams): void;
  setParams(params: RouteParams): void;
  goBack(): void;
  getState(): { type: string; key: string; routes: { key: string; name: string }[] };
  /** For a tab, returns the navigation object of the stack that contains the tabs. */
  getParent(): ContainerNavigation | undefined;
  isFocused(): boolean;
  addListener(event: 'focus' | 'blur', listener: () => void): Unsubscribe;
}

const handles = new WeakMap<ContainerNavigation, NavigationHandle>();

/**
 * Returns the navigation handle of a screen. Each call returns the same object, so that the screen's `navigation` prop
 * doesn't change between renders.
 */
export function navigationHandle(container: ContainerNavigation): NavigationHandle {
  let handle = handles.get(container);
  if (!handle) {
    handle = makeHandle(container);
    handles.set(container, handle);
  }
  return handle;
}

function makeHandle(container: ContainerNavigation): NavigationHandle {
  // React Navigation's `navigate` would open a second screen with the same name, and doesn't find tabs.
  const goTo: Move = (route, ...[params]) => container.navigateDeprecated(route, params);
  /**
   * Returns the key of the stack that contains the screen, because `replace` without a target replaces the top screen.
   * Returns undefined for a tab, since a tab navigator can't handle `replace`.
   */
  const ownStack = () => {
    const { type, key } = container.getState();
    return type === 'stack' ? key : undefined;
  };
  const stack = () => container.getParent() ?? container;
  return {
    navigate: goTo,
    jumpTo: goTo,
    push: (route, ...[params]) => container.dispatch(StackActions.push(route, params)),
    pop: (count) => container.dispatch(StackActions.pop(count)),
    popToTop: () => container.dispatch(StackActions.popToTop()),
    close(names) {
      const { key: target, routes } = stack().getState();
      const closing = routes.slice(1).filter(({ name }) => names.includes(name as RouteName));
      for (const { key: source } of closing) stack().dispatch({ ...StackActions.pop(), source, target });
      return closing.length > 0;
    },
    replace: (route, ...[params]) => container.dispatch({ ...StackActions.replace(route, params), target: ownStack() }),
    setParams: (params) => container.setParams(params),
    goBack(key) {
      if (key === undefined) container.goBack();
      else container.dispatch({ ...CommonActions.goBack(), source: key, target: container.getState().key });
    },
    isFocused: () => container.isFocused(),
    openScreens: () =>
      stack()
        .getState()
        .routes.map(({ name }) => name),
    addListener: (event, listener) => container.addListener(event, listener),
  };
}
