import { jsonStore } from './jsonStore';

/** The texts as the app has them after it was closed and opened. */
function open() {
  let opened: typeof import('./unsentTexts');
  jest.isolateModules(() => {
    jest.doMock('./jsonStore', () => ({ jsonStore }));
    opened = jest.requireActual('./unsentTexts');
  });
  return opened!.unsentTexts;
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('what was typed is there after a restart, unless it was sent or its writer has left', async () => {
  const before = open();
  before.set('a', '鸟鸣');
  before.set('b', '山空');
  await jest.advanceTimersByTimeAsync(1000);
  const after = open();
  expect(await after.restore('a')).toBe('鸟鸣');
  after.set('a', undefined);
  expect(await after.restore('a')).toBeUndefined();
  await jest.advanceTimersByTimeAsync(0);

  const last = open();
  expect([await last.restore('a'), await last.restore('b')]).toEqual([undefined, '山空']);
  await last.forget();
  expect(await open().restore('b')).toBeUndefined();
});
