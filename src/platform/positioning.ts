import { Accuracy, getCurrentPositionAsync } from 'expo-location';

import type { Position, Positioning } from './contracts';
import { system } from './system';

function failAfter(timeout: number) {
  let timer: ReturnType<typeof setTimeout>;
  const failure = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`No position after ${timeout} ms`)), timeout);
  });
  return { failure, cancel: () => clearTimeout(timer) };
}

/** Android's own service: Expo asks Google's, which most phones in China don't have. */
async function askAndroid(timeout: number) {
  const { default: Geolocation } = await import('@react-native-community/geolocation');
  // The app has asked for the permission before.
  Geolocation.setRNConfiguration({ skipPermissionRequests: true, locationProvider: 'android' });
  return new Promise<{ coords: Position }>((resolve, reject) => {
    const fail = ({ message }: { message: string }) => reject(new Error(message));
    Geolocation.getCurrentPosition(resolve, fail, { timeout, maximumAge: 60_000 });
  });
}

export const positioning: Positioning = {
  async current({ timeout }) {
    const limit = failAfter(timeout);
    try {
      const position =
        system.os === 'android' ? askAndroid(timeout) : getCurrentPositionAsync({ accuracy: Accuracy.Balanced });
      const { coords } = await Promise.race([position, limit.failure]);
      const { latitude, longitude, accuracy, altitude } = coords;
      return { latitude, longitude, accuracy, altitude };
    } finally {
      limit.cancel();
    }
  },
};
