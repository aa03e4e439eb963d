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

/** Of these there is a screen for each person, page or kind, so that the way back leads past all of them. */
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

/** As high as the app. Without this, screens grow with their content in a browser window the size of a phone. */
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

// The way to the feed, which nothing blank should interrupt.
for (const load of [Screens.Splash, Screens.HomePage, TabScreens.DiscoverIndex]) void prepareScreen(load);

/** Each screen draws its own bar, so the container's header is off. */
const defaults: StackNavigationOptions = {
  headerShown: false,
  cardStyle: wholeHeight,
  gestureEnabled: true,
  cardShadowEnabled: true,
  // Without this, browsers get no slides.
  animation: 'default',
  ...TransitionSlideFromRight,
};

const root = createNavigationContainerRef();

/** The back key, when no screen in front has dealt with it. Only the home tab has nothing to go back to. */
function goBack(byEscape?: boolean): true {
  if (Siblings.hasSiblings()) Siblings.destroy();
  else if (root.getRootState()!.routes.length > 1) new Navigator().pop();
  else if (root.canGoBack()) root.goBack();
  else if (!byEscape) deviceTools.exitApp();
  return true;
}

/** In which a screen slides in and draws what it has. */
const ARRIVAL = 1000;

function prepareNext() {
  const shown = root.getCurrentRoute() as { params?: { component: ScreenName } } | undefined;
  const next = shown?.params && nextScreens[shown.params.component];
  if (next) setTimeout(() => void prepareScreen(allScreens[next]), ARRIVAL);
}

let hasReturned = false;

/** The screens have changed. Once the home page is there, those that a reload took away stand over it again. */
function follow() {
  const [first, ...others] = root.getRootState()!.routes;
  if (!['homePage', 'homePagePro'].includes(first.name)) return;
  const kept = hasReturned ? [] : keptScreens();
  hasReturned = true;
  if (kept.length > 0) root.reset({ index: kept.length, routes: [first as OpenScreen, ...kept] });
  else keepScreens(others as OpenScreen[]);
  prepareNext();
}

/** By then the feed has its pictures. In milliseconds. */
const FEED_TIME = 4000;

/** The one way to every screen of the app. It opens on the first one of the list. */
export function AppNavigator() {
  useEffect(() => backKey.addListener(goBack), []);
  // What the first tap on the feed opens, then what the create button does.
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
