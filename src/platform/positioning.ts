import { Accuracy, getCurrentPositionAsync } from 'expo-location';

import type { Positioning } from './contracts';

function failAfter(timeout: number) {
  let timer: ReturnType<typeof setTimeout>;
  const failure = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`No position after ${timeout} ms`)), timeout);
  });
  return { failure, cancel: () => clearTimeout(timer) };
}

export const positioning: Positioning = {
  async current({ timeout }) {
    const limit = failAfter(timeout);
    try {
      const position = getCurrentPositionAsync({ accuracy: Accuracy.Balanced });
      const { coords } = await Promise.race([position, limit.failure]);
      const { latitude, longitude, accuracy, altitude } = coords;
      return { latitude, longitude, accuracy, altitude };
    } finally {
      limit.cancel();
    }
  },
};
