import {
  createNavigationContainerRef,
  DarkTheme,
  NavigationContainer,
  type Theme as ContainerTheme,
} from '@react-navigation/native';
import { createStackNavigator, type StackNavigationOptions, TransitionPresets } from '@react-navigation/stack';
import { useEffect } from 'react';

import { prepareScreen } from '@/kit/LazyScreen';
import { backKey } from '@/platform/backKey';
import { Navigator } from '@/services/navigation/Navigator';
import { registeredRoutes } from '@/services/navigation/outside';
import { Siblings } from '@/services/Siblings';
import { deviceTools } from '@/services/tools/device';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { routeName, sceneOf, type Registry, type ScreenName } from './registry';
import { keepScreens, keptScreens, type OpenScreen } from './returning';
import { allScreens, GestureDisabledScreens, nextScreens, Screens, VerticalScreens } from './Screens';
import { TabScreens } from './TabScreens';

const slide = { animation: 'timing', config: { duration: 200 } } as const;
const timing = { transitionSpec: { open: slide, close: slide } };

const TransitionSlideFromRight: StackNavigationOptions = {
  ...TransitionPresets.SlideFromRightIOS,
  ...timing,
};

const TransitionSlideFromBottom: StackNavigationOptions = {
  ...TransitionPresets.ModalSlideFromBottomIOS,
  ...timing,
};

const Stack = createStackNavigator();

const theme: ContainerTheme = { ...DarkTheme, colors: { ...DarkTheme.colors, background: Theme.background } };

const wholeWidth = ['IndexTabs', 'ImagePicker', 'HomePage', 'HomePagePro'];
const withoutSlide = ['HomePage', 'HomePagePro', 'TemplateDevPC', 'WorkingDev'];

function optionsOf(screen: string): StackNavigationOptions {
  return {
    ...(Screen.isAndroid && wholeWidth.includes(screen) && { cardStyle: { left: 0, width: Screen.width, opacity: 1 } }),
    ...(withoutSlide.includes(screen) && { animation: 'none' }),
  };
}

/**
 * Screens that can be open several times, once for each value that these functions return: one chat per person, one web
 * page per URL. The back key leads through all of them.
 */
const subjects: Record<string, (params: Record<string, any>) => string | undefined> = {
  Chat: ({ toUser }) => toUser?.chatId,
  Messages: ({ filter }) => filter,
  MyWebView: ({ url }) => url,
};

function screensOf(registry: Registry, options: (screen: string) => StackNavigationOptions) {
  const Scene = sceneOf(registry);
  return Object.keys(registry).map((screen) => (
    <Stack.Screen
      key={screen}
      name={routeName(screen)}
      component={Scene}
      initialParams={{ component: screen }}
      getId={subjects[screen] && (({ params }) => subjects[screen](params ?? {}))}
      options={options(screen)}
    />
  ));
}

/**
 * Makes a screen as high as the app. Without this style, React Navigation lets screens grow with their content in
 * browser windows the size of a phone.
 */
const wholeHeight = { flex: 1 } as const;

const screens = [
  ...screensOf(Screens, optionsOf),
  ...screensOf(VerticalScreens, () => ({
    ...TransitionSlideFromBottom,
    cardStyle: { ...wholeHeight, backgroundColor: '#fff' },
  })),
  ...screensOf(GestureDisabledScreens, () => ({ gestureEnabled: false })),
];

for (const screen of Object.keys(allScreens)) registeredRoutes.add(routeName(screen));

// Preloads the screens that lead to the feed, so that no blank page appears between them.
for (const load of [Screens.Splash, Screens.HomePage, TabScreens.DiscoverIndex]) void prepareScreen(load);

/** Hides React Navigation's header, because each screen renders its own navigation bar. */
const defaults: StackNavigationOptions = {
  headerShown: false,
  cardStyle: wholeHeight,
  gestureEnabled: true,
  cardShadowEnabled: true,
  // In browsers, React Navigation has no transitions by default.
  animation: 'default',
  ...TransitionSlideFromRight,
};

const root = createNavigationContainerRef();

/**
 * Handles the back key and the Escape key if no visible component has: closes the overlays, then the screen on top,
 * then returns to the home tab. From the home tab, only the back key leaves the app.
 */
function goBack(byEscape?: boolean): true {
  if (Siblings.hasSiblings()) Siblings.destroy();
  else if (root.getRootState()!.routes.length > 1) new Navigator().pop();
  else if (root.canGoBack()) root.goBack();
  else if (!byEscape) deviceTools.exitApp();
  return true;
}

/** Milliseconds in which a new screen slides in and renders. The next screen is preloaded after that. */
const ARRIVAL = 1000;

function prepareNext() {
  const shown = root.getCurrentRoute() as { params?: { component: ScreenName } } | undefined;
  const next = shown?.params && nextScreens[shown.params.component];
  if (next) setTimeout(() => void prepareScreen(allScreens[next]), ARRIVAL);
}

let hasReturned = false;

/**
 * Called when the open screens have changed. Once the home page is open after a reload of the browser, restores the
 * screens that were open above it.
 */
function follow() {
  const [first, ...others] = root.getRootState()!.routes;
  if (!['homePage', 'homePagePro'].includes(first.name)) return;
  const kept = hasReturned ? [] : keptScreens();
  hasReturned = true;
  if (kept.length > 0) root.reset({ index: kept.length, routes: [first as OpenScreen, ...kept] });
  else keepScreens(others as OpenScreen[]);
  prepareNext();
}

/** Milliseconds after which the feed has usually loaded its pictures. Other screens are preloaded after that. */
const FEED_TIME = 4000;

/** The navigator that contains every screen of the app. It opens with the first screen in `Screens`. */
export function AppNavigator() {
  useEffect(() => backKey.addListener(goBack), []);
  // Preloads the screen that a tap on a work in the feed opens, then the one that the create button opens.
  useEffect(() => {
    const timer = setTimeout(
      () => void prepareScreen(Screens.FullScreenWorks).then(() => prepareScreen(Screens.ImagePickerNft)),
      FEED_TIME,
    );
    return () => clearTimeout(timer);
  }, []);
  return (
    <NavigationContainer ref={root} theme={theme} documentTitle={{ enabled: false }} onStateChange={follow}>
      <Stack.Navigator screenOptions={defaults}>{screens}</Stack.Navigator>
    </NavigationContainer>
  );
}
