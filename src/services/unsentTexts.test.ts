/*
 * Each test opens one or more instances of the module, which keep typed text in their own memory
 * but share one jsonStore. A new instance therefore stands for a restarted app or another browser
 * tab. Fake timers control when typed text moves from memory to the store, and signIn switches the
 * global user, whose id is part of the keys.
 */
import { jsonStore } from './jsonStore';

/** Loads the module again, as a restart of the app does. */
function open() {
  let opened: typeof import('./unsentTexts');
  jest.isolateModules(() => {
    // All instances get the store that this file imported, since the isolated registry would
    // otherwise load jsonStore anew.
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

test('restores unsent text after a restart, unless it was sent or its author has signed out', async () => {
  const before = open();
  before.set('a', '鸟鸣');
  before.set('b', '山空');
  // Longer than the pause of 300 ms after typing, so both texts are stored before the next
  // instance opens.
  await jest.advanceTimersByTimeAsync(1000);
  const after = open();
  expect(await after.restore('a')).toBe('鸟鸣');
  after.set('a', undefined);
  expect(await after.restore('a')).toBeUndefined();
  // Clearing a field is stored with a pause of 0, so running the timers that are already due is
  // enough.
  await jest.advanceTimersByTimeAsync(0);

  const last = open();
  expect([await last.restore('a'), await last.restore('b')]).toEqual([undefined, '山空']);
  await last.forget();
  expect(await open().restore('b')).toBeUndefined();
});

test('does not restore text that was sent in one tab when something else is typed in another', async () => {
  const [one, other] = [open(), open()];
  one.set('a', '鸟鸣');
  await jest.advanceTimersByTimeAsync(1000);
  other.set('a', undefined);
  await jest.advanceTimersByTimeAsync(0);
  // This tab still has the old text of "a" in memory. Storing "b" must write only the changed
  // field, or the sent text would return.
  one.set('b', '山空');
  await jest.advanceTimersByTimeAsync(1000);
  // Simulates that the user's sign-in expires.
  await one.claim();
  const next = open();
  expect([await next.restore('a'), await next.restore('b')]).toEqual([undefined, '山空']);
});

describe('a text that is being sent', () => {
  /** The texts that the field offers, one after the other. */
  async function offered(texts: ReturnType<typeof open>) {
    const found: unknown[] = [];
    // Emptying the field after each find lets the next failed text move into it. The loop ends
    // when neither memory nor the store offers anything.
    for (let text; (text = texts.get('a') ?? (await texts.restore('a')));) {
      found.push(text);
      texts.set('a', undefined);
    }
    return found;
  }

  it.each([
    ['is gone once it has arrived', true, undefined, []],
    ['leaves alone what is written meanwhile', true, '乌啼', ['乌啼']],
    ['comes back if it was refused', false, undefined, ['月落']],
    ['comes back if its request failed', new Error('Network Error'), undefined, ['月落']],
    ['comes back once the field is empty', false, '乌啼', ['乌啼', '月落']],
  ])('%s', async (_, answer, written, left) => {
    const texts = open();
    texts.set('a', '月落');
    // Replaced as soon as `send` calls the request, which happens before its first await.
    let finish = () => {};
    const request = () =>
      new Promise((resolve, reject) => (finish = () => (answer instanceof Error ? reject(answer) : resolve(answer))));
    const sending = texts.send('a', '月落', request).catch(() => undefined);
    // The text is in memory under a key of its own, but is hidden while its request runs.
    expect(await offered(texts)).toEqual([]);
    if (written) texts.set('a', written);
    finish();
    await sending;
    // What was written meanwhile comes first. The refused text only follows when that has been
    // taken out of the field.
    expect(await offered(texts)).toEqual(left);
  });

  it('comes back after a restart during the request, but not for others or after its author has signed out', async () => {
    const texts = open();
    // These requests never settle, so both texts stay stored under their sending keys, as if the
    // app had been closed.
    for (const text of ['月落', '乌啼']) void texts.send('a', text, () => new Promise(() => {}));
    await jest.advanceTimersByTimeAsync(0);
    signIn(8);
    expect(await offered(open())).toEqual([]);
    signIn(7);
    expect(await offered(open())).toEqual(['月落', '乌啼']);

    let fail = () => {};
    const sending = texts.send('a', '霜满天', () => new Promise((_, reject) => (fail = reject)));
    // Signing out empties the memory during the request, so the failure that follows finds no text
    // to put back.
    await texts.forget();
    fail();
    await expect(sending).rejects.toBeUndefined();
    expect(await offered(texts)).toEqual([]);
  });
});

test('keeps unsent text for its author, hidden from others, when the sign-in expires', async () => {
  const texts = open();
  texts.set('a', '月落');
  User.isLogin = false;
  expect([texts.get('a'), await texts.restore('a')]).toEqual([undefined, undefined]);
  // Typed while signed out, this gets a key without an id, so the next user to sign in finds it.
  texts.set('a', '乌啼');
  signIn(8);
  expect(texts.get('a')).toBe('乌啼');
  texts.set('a', '霜满天');
  await jest.advanceTimersByTimeAsync(1000);
  // Deletes the text of user 8 and text without an owner, but leaves the stored text of user 7.
  await texts.forget();
  expect([texts.get('a'), await texts.restore('a')]).toEqual([undefined, undefined]);

  signIn(7);
  expect([texts.get('a'), await texts.restore('a')]).toEqual([undefined, '月落']);
});

test('also keeps text that an earlier version stored, or that was typed before signing in', async () => {
  // Only the last key begins with a user id. The other two belong to nobody until `claim` puts the
  // id 7 before them.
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
  // User 8 finds the "b" stored under the id 8, not the one that user 7 has claimed.
  expect(await found()).toEqual([undefined, '钟声', undefined]);
  signIn(7);
  expect(await found()).toEqual(['江枫', '渔火', '客船']);
});
