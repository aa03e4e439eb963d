import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, startFresh } from '../../testCaller';

let running: RunningService;

beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

const ask = (path: string, data?: object) => askAs(running)(path, data);

test.each([
  [30.25, 120.17, '浙江省', '杭州市'],
  [39.92, 116.4, '北京市', '北京市'],
])('the place at %d, %d is %s %s', async (lat, lng, province, city) => {
  const { location } = await ask(api.reverseGeocoding, { lat, lng });
  expect(location.addressComponent).toMatchObject({ country: '中国', province, city });
});

test('there is no place name in the middle of an ocean', () =>
  expect(ask(api.reverseGeocoding, { lat: 0, lng: -150 })).rejects.toThrow('没有获取到地址信息'));

test('sights near a position have names and addresses', async () => {
  const { info } = await ask(api.searchPlaces, { lat: 30.25, lng: 120.17 });
  expect(info.pois).toContainEqual({ name: '灵隐寺', addr: '杭州市西湖区' });
});

test('a city has the same weather for everybody, with an icon', async () => {
  const { weather } = await ask(api.weather, { adcode: '330100' });
  expect(Number(weather.now.temp)).toBeGreaterThan(-20);
  expect(await ask(api.weather, { adcode: 330100 })).toEqual({ weather });
  for (const adcode of ['x', { toString: 'x' }])
    await expect(ask(api.weather, { adcode })).rejects.toThrow('没有这个地方的天气');
  const icon = await fetch(
    `${running.address}/api/templates/weather-icons?weather=${encodeURIComponent(weather.now.text)}`,
  );
  expect(icon.headers.get('content-type')).toBe('image/png');
});
