/*
 * Checks the two stages of a location request: finding coordinates, with the user's stored
 * location as the fallback, and then turning them into an address. Permission is always granted
 * here, so the outcome depends on the mocked `positioning.current` and `Post.post`.
 */
import { positioning } from '@/platform/positioning';

import { Geolocation } from './Geolocation';
import { Post } from './Post';

jest.mock('@/platform/positioning', () => ({ positioning: { current: jest.fn() } }));
jest.mock('./Permissions', () => ({ Permissions: { requestLocation: async () => 'ok' } }));
jest.mock('./Post', () => ({ Post: { post: jest.fn() } }));

const here = { latitude: 30.2, longitude: 120.1 };
const noFix = new Error('no fix');

function user(geolocation: object) {
  globalThis.User = { location: { geolocation } } as typeof User;
}

test("returns the last known location when the device can't determine the current one", async () => {
  jest.mocked(positioning.current).mockRejectedValue(noFix);
  user(here);
  await expect(Geolocation.getLocation({ skipReverse: true })).resolves.toEqual(here);
  // Without a stored latitude there is no fallback, so the original error object is rethrown.
  user({});
  await expect(Geolocation.getLocation()).rejects.toBe(noFix);
  // The first call skipped the address, and the second failed before reaching that stage.
  expect(Post.post).not.toHaveBeenCalled();
});

test('adds the address to a location, and rejects if the service knows none', async () => {
  jest.mocked(positioning.current).mockResolvedValue(here);
  const addressComponent = {
    country: '中国',
    province: '浙江省',
    city: '杭州市',
    district: '西湖区',
    adcode: '330106',
  };
  jest.mocked(Post.post).mockResolvedValueOnce({ location: { addressComponent } });
  await expect(Geolocation.getLocation()).resolves.toMatchObject({ ...here, city: '杭州市', adcode: '330106' });
  expect(Post.post).toHaveBeenCalledWith(
    expect.objectContaining({ data: { lat: 30.2, lng: 120.1 }, alertOnError: false }),
  );
  // A reply without address data rejects with a plain string, not an `Error`.
  jest.mocked(Post.post).mockResolvedValueOnce({});
  await expect(Geolocation.getLocation()).rejects.toBe('没有获取到地址信息');
});
