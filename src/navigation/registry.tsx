/** How a registered screen is loaded and drawn. The registries themselves hold a line for each screen. */
import { useFocusEffect } from '@react-navigation/native';
import { type ComponentType, useCallback, useRef, useState } from 'react';

import { LazyScreen } from '@/kit/LazyScreen';
import { keepFocusOfScreen } from '@/platform/focus';
import { navigationHandle, type RouteParams } from '@/services/navigation/NavigationHandle';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Navigator } from '@/services/navigation/Navigator';
import type { RouteName } from '@/services/navigation/routes';

interface ScreenModule {
  default: ComponentType<any>;
}

/** Loads a screen's file when the screen first opens: `() => import('@/settings/About')`. */
export type ScreenLoader = () => Promise<ScreenModule>;

/** Screens by name. */
export type Registry = Readonly<Record<string, ScreenLoader>>;

/** The home screen's tabs are routes too; only they begin with a capital. */
type ScreenRoute = Exclude<RouteName, Capitalize<string>>;

/** What the registries call the screens of the routes. */
export type ScreenName = Capitalize<Exclude<ScreenRoute, 'webview'>> | 'MyWebView';

/** "WorksDetail" is reached as "worksDetail". */
export function routeName(screen: string): string {
  return screen === 'MyWebView' ? 'webview' : screen[0].toLowerCase() + screen.slice(1);
}

interface SceneProps {
  navigation: Parameters<typeof navigationHandle>[0];
  route: { name: string; params?: RouteParams };
}

/** The component of every route of a registry: draws the screen that the route's `component` names. Tabs aren't left. */
export function sceneOf(registry: Registry, areTabs = false) {
  return function Scene({ navigation, route }: SceneProps) {
    const params = route.params ?? {};
    const handle = navigationHandle(navigation);
    const [navigator] = useState(() => (areTabs ? undefined : new Navigator(handle)));
    // Mostly it opens in front, and its file is fetched with its first drawing.
    const [wasInFront, setInFront] = useState(() => navigation.isFocused());
    const giveFocusBack = useRef<() => void>(undefined);
    useFocusEffect(
      useCallback(() => {
        NavigationStack.navigator = handle;
        setInFront(true);
        giveFocusBack.current?.();
        return () => void (giveFocusBack.current = keepFocusOfScreen(areTabs));
      }, [handle]),
    );
    return (
      <LazyScreen
        load={registry[params.component]}
        isWanted={wasInFront}
        navigator={navigator}
        screenProps={{
          ...params.props,
          ...params,
          navigation: handle,
          isScene: true,
          routeName: route.name,
        }}
      />
    );
  };
}
