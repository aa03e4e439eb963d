/** Loads and renders the screens that `Screens.ts` and `TabScreens.ts` list. */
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

/** The loaders of screens, by the name of the screen. */
export type Registry = Readonly<Record<string, ScreenLoader>>;

/**
 * The routes of screens that aren't tabs. The tabs of the home screen are routes, too; only their names begin with a
 * capital letter.
 */
type ScreenRoute = Exclude<RouteName, Capitalize<string>>;

/** The names that the registries use for the screens of these routes: `WorksDetail` for the route `worksDetail`. */
export type ScreenName = Capitalize<Exclude<ScreenRoute, 'webview'>> | 'MyWebView';

/** Returns the route of a screen: "worksDetail" for "WorksDetail". */
export function routeName(screen: string): string {
  return screen === 'MyWebView' ? 'webview' : screen[0].toLowerCase() + screen.slice(1);
}

interface SceneProps {
  navigation: Parameters<typeof navigationHandle>[0];
  route: { name: string; params?: RouteParams };
}

/**
 * Creates the component for all routes of a registry, which renders the screen named in the route's `component` param.
 * Tabs get no `Navigator` of their own, because they can't be closed.
 */
export function sceneOf(registry: Registry, areTabs = false) {
  return function Scene({ navigation, route }: SceneProps) {
    const params = route.params ?? {};
    const handle = navigationHandle(navigation);
    // The visible tab sets its own handle. It does so before this screen, whose effects run later.
    const hasTabs = ['homePage', 'homePagePro', 'indexTabs'].includes(route.name);
    const [navigator] = useState(() => (areTabs ? undefined : new Navigator(handle)));
    // A screen's file is loaded when the screen is first visible. Most screens are visible as soon as they are mounted.
    const [wasInFront, setInFront] = useState(() => navigation.isFocused());
    const giveFocusBack = useRef<() => void>(undefined);
    useFocusEffect(
      useCallback(() => {
        if (!hasTabs) NavigationStack.navigator = handle;
        setInFront(true);
        giveFocusBack.current?.();
        return () => void (giveFocusBack.current = keepFocusOfScreen(areTabs));
      }, [handle, hasTabs]),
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
