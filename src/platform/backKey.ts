import { BackHandler, Platform } from 'react-native';

import type { BackKey } from './contracts';

/** The system asks the newest listener first and leaves the app when none handles the press. */
export const backKey: BackKey = {
  available: Platform.OS === 'android',
  addListener(listener) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => listener());
    return () => subscription.remove();
  },
};
