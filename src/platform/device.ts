import * as Application from 'expo-application';
import * as ExpoDevice from 'expo-device';
import { Platform } from 'react-native';

import type { Device } from './contracts';

async function uniqueId() {
  if (Platform.OS === 'android') return Application.getAndroidId();
  return (await Application.getIosIdForVendorAsync()) ?? '';
}

export const device: Device = {
  needsConsent: Platform.OS === 'android' || __DEV__,
  async describe() {
    return {
      appVersion: Application.nativeApplicationVersion ?? '',
      buildNumber: Application.nativeBuildVersion ?? '',
      bundleId: Application.applicationId ?? '',
      uniqueId: await uniqueId(),
      model: ExpoDevice.modelName ?? '',
      systemName: ExpoDevice.osName ?? '',
      systemVersion: ExpoDevice.osVersion ?? '',
    };
  },
  manufacturer: async () => ExpoDevice.manufacturer ?? '',
};
