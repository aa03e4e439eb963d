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

const minute = 60_000;

/**
 * Android's own service: Expo asks Google's, which most phones in China don't have. Where the network tells no
 * position, that of the last hour will do. The satellites may need a minute for a new one: the next question finds it.
 */
async function askAndroid(timeout: number) {
  const { default: Geolocation } = await import('@react-native-community/geolocation');
  // The app has asked for the permission before.
  Geolocation.setRNConfiguration({ skipPermissionRequests: true, locationProvider: 'android' });
  const ask = (options: Parameters<typeof Geolocation.getCurrentPosition>[2]) =>
    new Promise<{ coords: Position }>((resolve, reject) => {
      Geolocation.getCurrentPosition(resolve, ({ message }) => reject(new Error(message)), options);
    });
  return ask({ timeout, maximumAge: minute }).catch(() =>
    ask({ enableHighAccuracy: true, timeout: minute, maximumAge: 60 * minute }),
  );
}

export const positioning: Positioning = {
  async current({ timeout }) {
    // A second more for what Android still knows when its own search has ended.
    const limit = failAfter(timeout + 1000);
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
