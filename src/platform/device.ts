import * as Application from 'expo-application';
import { Platform } from 'react-native';

import type { Device } from './contracts';

async function uniqueId() {
  if (Platform.OS === 'android') return Application.getAndroidId();
  return (await Application.getIosIdForVendorAsync()) ?? '';
}

/**
 * Imports expo-device only when it is needed. On import, the package reads the name that the user gave the phone
 * (`deviceName` in `Device.ts`), which isn't allowed before the user has accepted the privacy terms.
 */
const readPhone = () => import('expo-device');

export const device: Device = {
  needsConsent: Platform.OS === 'android' || __DEV__,
  async describe() {
    const { modelName, osName, osVersion } = await readPhone();
    return {
      appVersion: Application.nativeApplicationVersion ?? '',
      buildNumber: Application.nativeBuildVersion ?? '',
      bundleId: Application.applicationId ?? '',
      uniqueId: await uniqueId(),
      model: modelName ?? '',
      systemName: osName ?? '',
      systemVersion: osVersion ?? '',
    };
  },
  manufacturer: async () => (await readPhone()).manufacturer ?? '',
};
