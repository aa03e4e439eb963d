/*
 * Runs `fetchConfig` against a stubbed `post` and a key-value store kept in a map. The tests look
 * at the resulting fields of `User` and at the launch picture record. Each test starts with an
 * empty store and all three features enabled.
 */
import { keyValue } from '@/platform/keyValue';

import { fetchConfig } from './serverConfig';

const store = new Map<string, string>();
jest.mock('@/platform/keyValue', () => ({
  keyValue: {
    getItem: jest.fn(async (key: string) => mockStore().get(key) ?? null),
    setItem: jest.fn(async (key: string, value: string) => void mockStore().set(key, value)),
  },
}));
jest.mock('@/platform/pictures', () => ({ pictures: { cache: async (url: string) => `local:${url}` } }));
/**
 * Jest moves `jest.mock` above the other statements and lets its factory use only outer names that
 * begin with `mock`, so the map is reached through this function.
 */
const mockStore = () => store;

const answerWith = (config: object) => {
  globalThis.post = (async () => config) as unknown as typeof post;
};
const stored = () => JSON.parse(store.get('launch-splash')!);
const hour = 3600;
const now = () => Math.floor(Date.now() / 1000);

beforeEach(() => {
  store.clear();
  jest.mocked(keyValue.setItem).mockClear();
  globalThis.User = { enableTips: true, enableDonate: true, enableWechat: true } as typeof User;
});

it('disables only the features that the service disables', async () => {
  // Only `false` disables a feature, so the 0 leaves `enableDonate` true.
  answerWith({ enableTips: false, enableDonate: 0, promotion: { qrIcon: 'a' } });
  await fetchConfig();
  expect(User).toEqual({ enableTips: false, enableDonate: true, enableWechat: true, promotion: { qrIcon: 'a' } });
});

it('downloads the launch picture again when it has expired or changed', async () => {
  const endAt = now() + hour;
  answerWith({ splash: { images: ['a', 'b'], endAt, link: 'x' } });
  await fetchConfig();
  expect(stored()).toMatchObject({ images: ['local:a', 'b'], endAt, link: 'x' });

  await fetchConfig();
  expect(keyValue.setItem).toHaveBeenCalledTimes(1);

  answerWith({ splash: { images: ['c'], endAt: endAt + 1 } });
  await fetchConfig();
  expect(stored().images).toEqual(['local:c']);

  // The stored and the new `endAt` are equal here, one hour ago, so only the expiry can cause the
  // download.
  const past = now() - hour;
  store.set('launch-splash', JSON.stringify({ images: ['old'], endAt: past }));
  answerWith({ splash: { images: ['d'], endAt: past } });
  await fetchConfig();
  expect(stored().images).toEqual(['local:d']);
});
