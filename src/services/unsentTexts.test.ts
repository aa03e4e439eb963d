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

const signIn = (user_id: number) => (globalThis.User = { isLogin: true, user_id } as typeof User);

beforeEach(() => {
  jest.useFakeTimers();
  signIn(7);
});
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

test('what was sent in one tab is not offered again when something else is typed in another', async () => {
  const [one, other] = [open(), open()];
  one.set('a', '鸟鸣');
  await jest.advanceTimersByTimeAsync(1000);
  other.set('a', undefined);
  await jest.advanceTimersByTimeAsync(0);
  one.set('b', '山空');
  await jest.advanceTimersByTimeAsync(1000);
  // Its sign-in ends by itself.
  await one.claim();
  const next = open();
  expect([await next.restore('a'), await next.restore('b')]).toEqual([undefined, '山空']);
});

test('a text waits for its writer, unseen by others, when the sign-in ends by itself', async () => {
  const texts = open();
  texts.set('a', '月落');
  User.isLogin = false;
  expect([texts.get('a'), await texts.restore('a')]).toEqual([undefined, undefined]);
  texts.set('a', '乌啼');
  signIn(8);
  expect(texts.get('a')).toBe('乌啼');
  texts.set('a', '霜满天');
  await jest.advanceTimersByTimeAsync(1000);
  await texts.forget();
  expect([texts.get('a'), await texts.restore('a')]).toEqual([undefined, undefined]);

  signIn(7);
  expect([texts.get('a'), await texts.restore('a')]).toEqual([undefined, '月落']);
});

test('so does what an earlier app has kept, or was typed before the sign-in', async () => {
  await jsonStore.set('unsent-texts', { a: '江枫', b: '渔火', '8 b': '钟声' });
  const texts = open();
  User.isLogin = false;
  texts.set('c', '客船');
  signIn(7);
  expect(await texts.restore('a')).toBe('江枫');
  await texts.claim();
  await jest.advanceTimersByTimeAsync(1000);

  const found = async () => Promise.all(['a', 'b', 'c'].map(async (name) => texts.get(name) ?? texts.restore(name)));
  signIn(8);
  expect(await found()).toEqual([undefined, '钟声', undefined]);
  signIn(7);
  expect(await found()).toEqual(['江枫', '渔火', '客船']);
});
