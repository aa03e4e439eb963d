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
 * Returns the position from Android's own location service. expo-location uses Google's (`LocationModule.kt`), which
 * most phones in China lack. If the network provides no position, one from the last hour is accepted. GPS may need a
 * minute for a new position, which the next call then returns.
 */
async function askAndroid(timeout: number) {
  const { default: Geolocation } = await import('@react-native-community/geolocation');
  // Skips the package's own permission request, because the app has already requested the permission.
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
    // Waits a second longer than `timeout`, so that Android can return the last known position after its own search has
    // timed out.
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
