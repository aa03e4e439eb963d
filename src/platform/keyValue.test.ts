import AsyncStorage from '@react-native-async-storage/async-storage';

import { keyValue } from './keyValue';

jest.mock('./system', () => ({ system: { os: 'android' } }));

const getRow = jest.mocked(AsyncStorage.getItem).getMockImplementation()!;
jest.mocked(AsyncStorage.getItem).mockImplementation(async (key) => {
  const row = await getRow(key);
  if (Buffer.byteLength(row ?? '') > 2_000_000) throw new Error('Row too big to fit into CursorWindow');
  return row;
});

it('reads long strings back on Android, and deletes all of their rows', async () => {
  const text = `"${'🌙一'.repeat(400_000)}"`;
  await keyValue.setItem('draft-box', text);
  expect((await keyValue.getItem('draft-box')) === text).toBe(true);
  expect(await keyValue.getAllKeys()).toEqual(['draft-box']);

  await keyValue.setItem('draft-box', '[]');
  expect(await keyValue.getItem('draft-box')).toBe('[]');
  expect(await AsyncStorage.getAllKeys()).toEqual(['draft-box']);

  await keyValue.setItem('draft-box', text);
  await keyValue.removeItem('draft-box');
  expect(await AsyncStorage.getAllKeys()).toEqual([]);
});
