import { device } from './device';

const mockReadName = jest.fn();
jest.mock('expo-device', () => {
  mockReadName();
  return { modelName: 'Pixel 9' };
});
jest.mock('expo-application', () => ({ getIosIdForVendorAsync: async () => 'f00d' }));

it('reads nothing of the phone before it is asked, which is after the consent', async () => {
  expect(mockReadName).not.toHaveBeenCalled();
  expect(await device.describe()).toMatchObject({ model: 'Pixel 9', uniqueId: 'f00d' });
});
