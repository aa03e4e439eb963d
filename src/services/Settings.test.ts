/*
 * Runs `Settings` and `Config` against one in-memory map in place of the device's storage, which
 * shows that both use the same records. Reads and writes finish after a short delay, so changes
 * that overlap would lose data unless they are queued. The map is emptied and user 7 is signed in
 * again before each test.
 */
import { keyValue } from '@/platform/keyValue';

import { Config } from './Config';
import { Settings } from './Settings';

/**
 * Jest lets a hoisted mock factory use outer variables only if their names start with `mock`.
 */
const mockStored = new Map<string, string>();
const mockLater = () => new Promise((resolve) => setTimeout(resolve, 1));

jest.mock('@/platform/keyValue', () => ({
  keyValue: {
    getItem: jest.fn(async (key: string) => {
      // The map is read only after the delay. Two unqueued changes would therefore both start from
      // the old list, and the second write would erase the first.
      await mockLater();
      return mockStored.get(key) ?? null;
    }),
    setItem: jest.fn(async (key: string, text: string) => {
      await mockLater();
      mockStored.set(key, text);
    }),
    removeItem: jest.fn(async (key: string) => void mockStored.delete(key)),
  },
}));

/**
 * Replaces the whole global user, so fields of the previous one don't linger.
 */
const signIn = (user: object) => (globalThis.User = user as any);

beforeEach(() => {
  mockStored.clear();
  signIn({ isLogin: true, userid: 7, username: '清和' });
});

test('stores a setting with its time, and Config reads the same record', async () => {
  // Only one call of `Date.now` is replaced, the one that stamps this setting.
  jest.spyOn(Date, 'now').mockReturnValueOnce(1234);
  await Settings.setItem('a', { x: 1 });
  expect(mockStored.get('settings-a')).toBe('{"create_at":1234,"content":{"x":1}}');
  expect(await Config.getItem('a')).toEqual({ x: 1 });
  await Settings.removeItem('a');
  expect(await Settings.getItem('a')).toBeNull();
});

// `Settings` falls back only for null or undefined, whereas `Config` treats every falsy value as
// absent.
test.each([0, false, ''])('Settings returns a stored %p, but Config returns the default', async (value) => {
  await Config.setItem('b', value);
  expect(await Settings.getItem('b')).toBe(value);
  expect(await Config.getItem('b', 'default')).toBe('default');
  expect(await Config.getItem('b')).toBeNull();
});

test('converts the fields of a response that an earlier version stored', async () => {
  await Settings.setItem('login', { isV: 0, cover: null });
  // The strict comparison also fails if `cover` remains as a key with the value undefined.
  expect(await Settings.getAnswer('login')).toStrictEqual({ isV: false });
  expect(await Settings.getAnswer('unknown')).toBeNull();
});

test('stores all users who are blocked at the same time, without duplicates', async () => {
  // The calls aren't awaited, so all three changes overlap. 12 and '12' are the same user, stored
  // as a number.
  Config.addUserToBlacklist(12);
  Config.addUserToBlacklist('12');
  Config.addUserToBlacklist(13);
  expect(await Config.getBlacklist()).toEqual([12, 13]);
});

test('does not overwrite a setting that could not be read, and applies the next change', async () => {
  await Settings.setItem('blacklist', [12]);
  // Only the read for user 13 fails. That change is dropped, and the next one adds 14 to the
  // intact [12].
  jest.mocked(keyValue.getItem).mockRejectedValueOnce(new Error('disk'));
  Config.addUserToBlacklist(13);
  Config.addUserToBlacklist(14);
  expect(await Config.getBlacklist()).toEqual([12, 14]);

  // Text that can't be parsed must make the update reject before it writes, or the damaged but
  // perhaps recoverable record would be replaced by an empty list.
  mockStored.set('settings-blacklist', '[1, 2');
  await expect(Settings.updateItem('blacklist', () => [])).rejects.toThrow();
  expect(mockStored.get('settings-blacklist')).toBe('[1, 2');
});

test('stores the watermark separately for each user', async () => {
  expect(await Config.getWaterMark()).toEqual({ enabled: true, username: '清和', type: 1 });
  await Config.setWaterMark({ enabled: false, username: '笔名', type: '1' as any });
  expect(await Config.getWaterMark()).toEqual({ enabled: false, username: '笔名', type: 1 });

  // The id is still 7, but a signed-out user gets the defaults with an empty name, not the record
  // stored for 7.
  signIn({ isLogin: false, userid: 7, username: '清和' });
  expect(await Config.getWaterMark()).toEqual({ enabled: true, username: '', type: 1 });

  signIn({ isLogin: true, userid: 8, username: '望舒' });
  // A failed read also leads to the defaults instead of a rejection.
  jest.mocked(keyValue.getItem).mockRejectedValueOnce(new Error('disk'));
  expect(await Config.getWaterMark()).toEqual({ enabled: true, username: '望舒', type: 1 });
});

test('reports a status as new only once per start, and never if it was stored', async () => {
  // The first call returns false and remembers the key, so the second returns true.
  expect([Config.checkStatus('seen'), Config.checkStatus('seen')]).toEqual([false, true]);
  await Settings.setItem('status-keys', { stored: 5 });
  Config.getStatusKeys();
  // `getStatusKeys` isn't awaited, so waiting for a read of the same key gives its load time to
  // finish.
  await Settings.getItem('status-keys');
  expect(Config.checkStatus('stored')).toBe(true);
});
