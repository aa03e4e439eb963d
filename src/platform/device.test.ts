/*
 * Loads the device module with mocked Expo packages to check when expo-device is first evaluated.
 */
import { device } from './device';

const mockReadName = jest.fn();
// Jest runs this factory at the first import of expo-device, so the call marks that moment.
jest.mock('expo-device', () => {
  mockReadName();
  return { modelName: 'Pixel 9' };
});
jest.mock('expo-application', () => ({ getIosIdForVendorAsync: async () => 'f00d' }));

it('reads no data of the phone on import, before the user has accepted the privacy terms', async () => {
  expect(mockReadName).not.toHaveBeenCalled();
  expect(await device.describe()).toMatchObject({ model: 'Pixel 9', uniqueId: 'f00d' });
});
