import { reloadAppAsync } from 'expo';
import Constants from 'expo-constants';
import { Dimensions, PixelRatio, Platform, StatusBar } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';

import { announceEnd } from './appState';
import type { System } from './contracts';
import { turnsEnded, wait } from './promises';
import { inStoreOrder } from './storeQueue';

function sizeOf(part: 'window' | 'screen') {
  const { width, height } = Dimensions.get(part);
  return { width, height };
}

/** That of a tablet or an unfolded phone. A phone that is turned stays low. */
export function isLargeWindow(): boolean {
  const { width, height } = sizeOf('window');
  return Math.min(width, height) >= 600;
}

const largePhone = 430;

/**
 * In a large window the app is a column as wide as a large phone, as in browsers. What is drawn was measured by the
 * width at the start, so that a phone keeps it when it is unfolded. The app starts anew when the phone is folded, or when
 * it gets the room that it hasn't had.
 */
const columnWidth = isLargeWindow() ? largePhone : sizeOf('window').width;

/** Beside another app, or in a small window of its own. */
const isNarrow = () => sizeOf('window').width < Math.min(sizeOf('screen').width, largePhone);
const beganNarrow = isNarrow();

function columnSize() {
  const { width, height } = sizeOf('window');
  const isTurnedPhone = width > height && !isLargeWindow();
  return { width: isTurnedPhone ? width : Math.min(width, columnWidth), height };
}

Dimensions.addEventListener('change', () => {
  const { width } = sizeOf('window');
  const hasRoom = beganNarrow && !isNarrow() && width > columnWidth;
  if (width < columnWidth || hasRoom) system.restart();
});

/** How far the app's left edge lies from that of the window. */
export const besideColumn = () => (sizeOf('window').width - columnSize().width) / 2;

/** How long a restart waits for what is being stored, in milliseconds. */
const patience = 5000;

const reload = () => reloadAppAsync('What was measured or drawn has gone').catch(() => undefined);

export const system: System = {
  os: Platform.OS === 'android' ? 'android' : 'ios',
  apiLevel: Platform.OS === 'android' ? Number(Platform.Version) : 0,
  pixelRatio: PixelRatio.get(),
  windowSize: columnSize,
  screenSize: () => sizeOf('screen'),
  onWindowSize(listener) {
    const subscription = Dimensions.addEventListener('change', () => listener(columnSize()));
    return () => subscription.remove();
  },
  // The bar itself has no height yet when the app is quicker than its window.
  androidStatusBarHeight: Platform.OS === 'android' ? StatusBar.currentHeight || Constants.statusBarHeight : 0,
  iPhoneTopInset: Platform.OS === 'ios' ? (initialWindowMetrics?.insets.top ?? 0) : 0,
  isBrowser: false,
  restart() {
    announceEnd();
    // Android's store can lose all that it holds when the script ends in the middle of a write.
    void turnsEnded().then(() => inStoreOrder(() => reload().then(() => wait(patience))));
    setTimeout(reload, patience);
  },
};
