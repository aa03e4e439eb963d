import { BackHandler, Platform } from 'react-native';

import type { BackKey } from './contracts';

/** Android calls the newest listener first, and closes the app if no listener returns true. */
export const backKey: BackKey = {
  available: Platform.OS === 'android',
  addListener(listener) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => listener());
    return () => subscription.remove();
  },
};
