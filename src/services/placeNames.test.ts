/*
 * Checks how `readPlace` fills in the city and shortens the address when parts are missing, which
 * arrive as an empty list or an empty string.
 */
import { readPlace } from './placeNames';

const here = { longitude: 116.4, latitude: 39.9 };
const place = (addressComponent: object, formatted_address?: unknown) =>
  readPlace({ location: { addressComponent: { country: '中国', ...addressComponent }, formatted_address } }, here);

// In the first row, the province becomes the city. The address doesn't begin with "北京市北京市东城区", so
// the shorter beginning "北京市东城区" is cut off.
test.each([
  [
    'a city that is also a province',
    place({ province: '北京市', city: [], district: '东城区' }, '北京市东城区景山前街4号'),
    { province: '北京市', city: '北京市', district: '东城区', address: '景山前街4号' },
  ],
  [
    'a county that belongs directly to a province',
    place({ province: '海南省', city: '', district: '陵水县' }, '海南省陵水县椰林镇'),
    { city: '陵水县', district: '', address: '椰林镇' },
  ],
  [
    'a district of a city',
    place({ province: '浙江省', city: '杭州市', district: '西湖区' }, '浙江省杭州市西湖区孤山路1号'),
    { city: '杭州市', district: '西湖区', address: '孤山路1号' },
  ],
  ['a street with a number', place({ street: '孤山路', street_number: '1号' }), { street: '孤山路1号', ...here }],
  ['a street without a number', place({ street: '孤山路', street_number: [] }), { street: '孤山路' }],
])('reads the address of %s', (_name, found, expected) => {
  // Compares only the fields that a row names, so rows can leave out the rest.
  expect(found).toMatchObject(expected);
});

test('returns null for the open sea, which has no address', () => {
  expect(readPlace({ location: { addressComponent: { country: [] } } }, here)).toBeNull();
  expect(readPlace({}, here)).toBeNull();
});
