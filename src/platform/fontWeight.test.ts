import { keptInFont } from './fontWeight';

jest.mock('./system', () => ({ system: { os: 'android' } }));
jest.mock('expo-font', () => ({ isLoaded: (family: string) => family === 'Ma Shan Zheng' }));

it.each([
  ['Ma Shan Zheng', 'bold', '500'],
  ['Ma Shan Zheng', 'normal', 'normal'],
  ['Heiti SC', 'bold', 'bold'],
  ['Heiti SC', 'Heavy', undefined],
])('on Android, replaces the weight of %s in %s by %s', (fontFamily, fontWeight, written) => {
  expect(keptInFont({ fontFamily, fontWeight: fontWeight as 'bold' }).fontWeight).toBe(written);
});
