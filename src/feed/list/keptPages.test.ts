/*
 * Runs the storing, early reading and deletion of first pages against a map in memory instead of
 * the device's storage. The map outlives each test, so every test uses a feed name of its own.
 */
import { Image } from 'react-native';

import { keyValue } from '@/platform/keyValue';

import { forgetPages, keepPage, readEarly, readPage, takePage } from './keptPages';

jest.mock('@/platform/keyValue', () => {
  const kept = new Map<string, string>();
  return {
    keyValue: {
      getItem: async (key: string) => kept.get(key) ?? null,
      setItem: async (key: string, value: string) => void kept.set(key, value),
      removeItem: async (key: string) => void kept.delete(key),
      getAllKeys: async () => [...kept.keys()],
    },
  };
});

const signIn = (userId: number) => void (globalThis.User = { isLogin: userId > 0, user_id: userId } as typeof User);

const page = {
  works: [
    { id: -1, type: 'banner' as const, banners: [] },
    { id: 7, images: [{ image: 'https://a.test/7.jpg', width: 3, height: 4 }] },
  ],
  flow: [],
} as unknown as Parameters<typeof keepPage>[1];

test('returns a page that was read during start-up, once and only to its own viewer', async () => {
  const fetched = jest.spyOn(Image, 'prefetch').mockResolvedValue(true);
  signIn(2);
  keepPage('a', page);
  await readEarly('a');
  expect(fetched.mock.calls).toEqual([[expect.stringContaining('https://a.test/7.jpg')]]);
  expect(takePage('a')).toMatchObject(page);
  expect(takePage('a')).toBeNull();

  // Reading again puts the page back in memory, so the nulls below come from the viewer, 2 when
  // stored and now 0, and not from an empty map.
  await readEarly('a');
  signIn(0);
  expect([takePage('a'), await readPage('a')]).toEqual([null, null]);
});

test('ignores a stored record that isn’t a page', async () => {
  // Viewer 0 matches the guest left by the previous test, so the missing `works` is what makes
  // `readEarly` stop.
  await keyValue.setItem('settings-kept-feed-b', '{"content":{"viewer":0}}');
  await readEarly('b');
  expect(takePage('b')).toBeNull();
});

test('a sign-out also deletes a page that is still being stored', async () => {
  signIn(2);
  keepPage('c', page);
  // `keepPage` returns no promise, so `forgetPages` itself has to wait for the write before it
  // lists the keys.
  await forgetPages();
  expect(await readPage('c')).toBeNull();
});
