/*
 * Runs `positioning.current` down its Android branch with both location packages mocked, so the
 * results come from the mocked `Geolocation.getCurrentPosition`. One request can call that mock
 * twice, first for a recent position and then for an older one. Implementations set with
 * `mockImplementation` stay in place until they are replaced.
 */
import Geolocation from '@react-native-community/geolocation';
import { getCurrentPositionAsync } from 'expo-location';

import { positioning } from './positioning';

jest.mock('./system', () => ({ system: { os: 'android' } }));
jest.mock('expo-location', () => ({ Accuracy: {}, getCurrentPositionAsync: jest.fn() }));
jest.mock('@react-native-community/geolocation', () => ({
  __esModule: true,
  default: { setRNConfiguration: jest.fn(), getCurrentPosition: jest.fn() },
}));

const here = { latitude: 30.2, longitude: 120.1, accuracy: 20, altitude: 9 };

const ask = jest.mocked(Geolocation.getCurrentPosition);
const timedOut = { code: 3, message: 'Location request timed out' } as any;

it("finds the position on an Android phone without Google's services, or reports the reason", async () => {
  jest.mocked(getCurrentPositionAsync).mockRejectedValue(new Error('Google Play services are missing'));
  // The extra `heading` must not reach the caller, or `toEqual` fails.
  ask.mockImplementationOnce((found) => found({ coords: { ...here, heading: 0 } } as any));
  expect(await positioning.current({ timeout: 1000 })).toEqual(here);
  // Both attempts have to fail here: the first failure only starts the retry, and the second one's
  // message is reported.
  ask.mockImplementation((_, fail) => fail!({ code: 2, message: 'No location provider available.' } as any));
  await expect(positioning.current({ timeout: 1000 })).rejects.toThrow('No location provider available.');
});

it('uses a position from the last hour when GPS is slow', async () => {
  // As on Android: returns the last known position immediately if it isn't older than `maximumAge`.
  ask.mockImplementation((found, fail, { maximumAge = 0 } = {}) =>
    maximumAge > 50 * 60_000 ? found({ coords: here } as any) : fail!(timedOut),
  );
  // The first attempt allows an age of 60,000 ms, below the mock's 3,000,000, and fails. The retry
  // allows 3,600,000 and succeeds.
  expect(await positioning.current({ timeout: 1000 })).toEqual(here);
});
