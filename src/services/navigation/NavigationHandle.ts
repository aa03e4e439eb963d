/** What screens may ask of the navigation container, from their own place in it. */
import { CommonActions, StackActions, type NavigationAction } from '@react-navigation/native';

import type { Unsubscribe } from '@/platform/contracts';

import type { Move } from './routes';

export type RouteParams = Record<string, any>;

export interface NavigationHandle {
  /** Returns to an open screen of this name, which gets the params; without one, opens it. */
  navigate: Move;
  /** Opens a new screen always. */
  push: Move;
  /** Never closes the first screen. */
  pop(count?: number): void;
  popToTop(): void;
  /** Puts another screen in this one's place, also when something has been opened over it meanwhile. */
  replace: Move;
  setParams(params: RouteParams): void;
  /** Closes the screen with this key, or the current one. */
  goBack(key?: string): void;
  jumpTo: Move;
  isFocused(): boolean;
  /** The names of the open screens, the first one first. */
  openScreens(): string[];
  addListener(event: 'focus' | 'blur', listener: () => void): Unsubscribe;
}

/** The part of the container's own handle that is used here; those of stacks and of tabs have it. */
interface ContainerNavigation {
  dispatch(action: NavigationAction): void;
  navigateDeprecated(route: string, params?: RouteParams): void;
  setParams(params: RouteParams): void;
  goBack(): void;
  getState(): { type: string; key: string; routes: { name: string }[] };
  /** Of a tab: the stack that the tabs lie in. */
  getParent(): ContainerNavigation | undefined;
  isFocused(): boolean;
  addListener(event: 'focus' | 'blur', listener: () => void): Unsubscribe;
}

const handles = new WeakMap<ContainerNavigation, NavigationHandle>();

/** The same handle at every call, so that a screen's `navigation` doesn't change between drawings. */
export function navigationHandle(container: ContainerNavigation): NavigationHandle {
  let handle = handles.get(container);
  if (!handle) {
    handle = makeHandle(container);
    handles.set(container, handle);
  }
  return handle;
}

function makeHandle(container: ContainerNavigation): NavigationHandle {
  // The container's own `navigate` opens a second screen of the name, and doesn't find tabs.
  const goTo: Move = (route, ...[params]) => container.navigateDeprecated(route, params);
  /** Without it the stack would take the screen in front. Of a tab the home screen knows nothing. */
  const ownStack = () => {
    const { type, key } = container.getState();
    return type === 'stack' ? key : undefined;
  };
  return {
    navigate: goTo,
    jumpTo: goTo,
    push: (route, ...[params]) => container.dispatch(StackActions.push(route, params)),
    pop: (count) => container.dispatch(StackActions.pop(count)),
    popToTop: () => container.dispatch(StackActions.popToTop()),
    replace: (route, ...[params]) => container.dispatch({ ...StackActions.replace(route, params), target: ownStack() }),
    setParams: (params) => container.setParams(params),
    goBack(key) {
      if (key === undefined) container.goBack();
      else container.dispatch({ ...CommonActions.goBack(), source: key, target: container.getState().key });
    },
    isFocused: () => container.isFocused(),
    openScreens: () => (container.getParent() ?? container).getState().routes.map(({ name }) => name),
    addListener: (event, listener) => container.addListener(event, listener),
  };
}
