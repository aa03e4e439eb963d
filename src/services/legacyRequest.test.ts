/*
 * Runs `post` against a mocked HTTP layer and checks what reaches the callbacks and the alerts,
 * then opens a sent body to read its fields. `reply` encrypts the data with the real `Crypto` and
 * leaves `result` outside the ciphertext, where `handleResponse` reads it.
 */
import { alerts } from '@/platform/alerts';
import { http } from '@/platform/http';

import { unseal } from './cipher';
import { Constants } from './Constants';
import { Crypto } from './Crypto';
import { getURL, post, type LegacyRequest } from './legacyRequest';

// Jest hoists these calls above the imports, so the modules under test receive the mocks.
jest.mock('@/platform/http', () => ({ http: { post: jest.fn() } }));
jest.mock('@/platform/alerts', () => ({ alerts: { show: jest.fn() } }));

const reply = (result: string | undefined, data: object, status = 200) => ({
  status,
  headers: {},
  text: JSON.stringify({ result, response: Crypto.encrypt(JSON.stringify(data)) }),
});
const unknown = '服务器开小差了，请稍候重试';

/** Sends a request and returns what its callbacks received and which alerts were shown. */
async function request(answer: Promise<ReturnType<typeof reply>>, options: Partial<LegacyRequest> = {}) {
  jest.mocked(http.post).mockReturnValue(answer);
  const success = jest.fn();
  const error = jest.fn();
  post({ url: '', success, error, ...options });
  // `post` returns no promise. `setImmediate` fires after the pending promise callbacks, so the
  // success or error callback has run by then.
  await new Promise(setImmediate);
  return {
    success: success.mock.calls.flat(),
    error: error.mock.calls.flat(),
    alert: jest.mocked(alerts.show).mock.calls.map(([, text]) => text),
  };
}

beforeEach(() => {
  jest.clearAllMocks();
  globalThis.User = { userid: 7, token: 'secret' } as typeof User;
});

test('passes the fields of a response to the success or error callback', async () => {
  expect(await request(Promise.resolve(reply('success', { user: 1 })))).toEqual({
    success: [{ result: 'success', user: 1 }],
    error: [],
    alert: [],
  });
  expect(await request(Promise.resolve(reply('fail', { message: '密码错误' })))).toEqual({
    success: [],
    error: [{ result: 'fail', message: '密码错误' }],
    alert: ['密码错误'],
  });
});

// Each case holds a function, so that a rejected promise is created only when a request is there
// to handle it, and anew for both requests.
test.each([
  ['a lost connection', () => Promise.reject(new Error('Network Error'))],
  ['an HTTP error', () => Promise.resolve(reply('success', {}, 500))],
  ['a body without ciphertext', () => Promise.resolve({ ...reply('', {}), text: '{"result":"success"}' })],
  ['a response that is successful only by its code', () => Promise.resolve(reply(undefined, { code: 20000 }))],
])('reports %s as a failure with a general message', async (_name, answer) => {
  const { success, error, alert } = await request(answer());
  expect([success.length, error.length, alert]).toEqual([0, 1, [unknown]]);
  // The mocks aren't cleared between the two requests. The single alert is still the one from the
  // first, so the second has added none.
  expect((await request(answer(), { alertOnError: false })).alert).toEqual([unknown]);
});

test('can send a request in the name of another user', async () => {
  const data = { nickname: '山月' };
  await request(Promise.resolve(reply('success', {})), { data, _user: { userid: 8, token: 'new' } });
  const sent = JSON.parse(unseal(JSON.parse(jest.mocked(http.post).mock.lastCall![1]), Constants)!);
  expect(sent).toMatchObject({ nickname: '山月', platform: 'ios', _userid: 8, _token: 'new' });
  expect(sent).not.toHaveProperty('screenWidth');
  // `seal` spreads the fields into a new object, so the caller's data must stay unchanged.
  expect(data).toEqual({ nickname: '山月' });
});

test.each([
  ['https://a.test/b', 'https://a.test/b?deviceID='],
  ['https://a.test/b?c=1', 'https://a.test/b?c=1&deviceID='],
])('adds the device information to the URL %s', (url, beginning) => {
  // `toMatch` searches for a string literally, so the question mark isn't a regex operator here.
  expect(getURL(url)).toMatch(beginning);
  expect(getURL(url)).toMatch(/&version=.*&bundleVersion=3030&platform=ios&rnversion=.*&os=.*&deviceModel=/);
});
