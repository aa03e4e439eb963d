/*
 * Asks the browser for the position, accepting one up to a minute old, and turns its callbacks
 * into a promise that rejects with an `Error`.
 */
import type { Position, Positioning } from './contracts';

export const positioning: Positioning = {
  current: ({ timeout }) =>
    new Promise<Position>((resolve, reject) => {
      navigator.geolocation.getCurrentPosition(
        ({ coords: { latitude, longitude, accuracy, altitude } }) =>
          resolve({ latitude, longitude, accuracy, altitude }),
        (failure) => reject(new Error(failure.message)),
        { timeout, maximumAge: 60_000 },
      );
    }),
};
