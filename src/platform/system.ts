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

/** Whether the window is as large as that of a tablet or an unfolded phone. A rotated phone isn't high enough. */
export function isLargeWindow(): boolean {
  const { width, height } = sizeOf('window');
  return Math.min(width, height) >= 600;
}

const largePhone = 430;

/**
 * The width of the app in points. In large windows the app is a column as wide as a large phone, as in browsers. All
 * views are measured with the width at start, so the app keeps this width when a phone is unfolded. The app restarts
 * when the phone is folded, or when it gets more space than it had at start.
 */
const columnWidth = isLargeWindow() ? largePhone : sizeOf('window').width;

/** Whether the app shares the screen with another app, or runs in a small window of its own. */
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

/** The distance between the left edges of the window and the app, in points. */
export const besideColumn = () => (sizeOf('window').width - columnSize().width) / 2;

/** How long a restart waits for data that is being stored, in milliseconds. */
const patience = 5000;

const reload = () => reloadAppAsync('The app restarts itself').catch(() => undefined);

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
  // `StatusBar.currentHeight` is still 0 if the app starts faster than its window.
  androidStatusBarHeight: Platform.OS === 'android' ? StatusBar.currentHeight || Constants.statusBarHeight : 0,
  iPhoneTopInset: Platform.OS === 'ios' ? (initialWindowMetrics?.insets.top ?? 0) : 0,
  isBrowser: false,
  restart() {
    announceEnd();
    // Android can lose everything in the key-value storage if JavaScript stops during a write. Therefore the app
    // reloads as the last step in the queue of the storage, which then stays blocked. `keepStore` in
    // `scripts/phones/mends.js` patches the same fault.
    void turnsEnded().then(() => inStoreOrder(() => reload().then(() => wait(patience))));
    setTimeout(reload, patience);
  },
};
