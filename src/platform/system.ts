import Constants from 'expo-constants';
import { Dimensions, PixelRatio, Platform, StatusBar } from 'react-native';

import type { System } from './contracts';

function sizeOf(part: 'window' | 'screen') {
  const { width, height } = Dimensions.get(part);
  return { width, height };
}

export const system: System = {
  os: Platform.OS === 'android' ? 'android' : 'ios',
  apiLevel: Platform.OS === 'android' ? Number(Platform.Version) : 0,
  pixelRatio: PixelRatio.get(),
  windowSize: () => sizeOf('window'),
  screenSize: () => sizeOf('screen'),
  onWindowSize(listener) {
    const subscription = Dimensions.addEventListener('change', () => listener(sizeOf('window')));
    return () => subscription.remove();
  },
  // The bar itself has no height yet when the app is quicker than its window.
  androidStatusBarHeight: Platform.OS === 'android' ? StatusBar.currentHeight || Constants.statusBarHeight : 0,
  isBrowser: false,
};
