/*
 * Sends requests through the real `Post` and `Crypto` while `http`, `alerts` and `Tools` are
 * mocks, so a test covers the path from the caller's data to the sealed body, and from the reply
 * text to the resolved fields or the message shown. `answer` sets the reply, `wrapped` builds an
 * encrypted one, and `sent` opens the last body that was sent. `post` reads the global `User` as
 * soon as it is called, so a test must set its fields before the call.
 */
import { alerts } from '@/platform/alerts';
import { serviceTime } from '@/platform/clock';
import { http } from '@/platform/http';

import { unseal } from './cipher';
import { Constants } from './Constants';
import { Crypto } from './Crypto';
import { Post } from './Post';
import { Tools } from './Tools';

// Jest moves these calls above the imports, so `Post` and its helpers receive the mocks when they
// load.
jest.mock('@/platform/http', () => ({ http: { post: jest.fn() } }));
jest.mock('@/platform/alerts', () => ({ alerts: { show: jest.fn() } }));
jest.mock('./Tools', () => ({ Tools: { toast: jest.fn() } }));
jest.mock('@/platform/deployment', () => ({
  deployment: { get: (name: string) => ({ apiHost: 'https://api.quillet.test', aesKey: '1234' })[name] ?? '' },
}));

/**
 * The reply stands for every later call, so a repeated request gets it too.
 */
const answer = (body: unknown, status = 200) =>
  jest.mocked(http.post).mockResolvedValue({ status, headers: {}, text: JSON.stringify(body) });
/**
 * `data` is encrypted into `response`, while `fields` stay readable beside it.
 */
const wrapped = (data: object, fields: object) => ({ ...fields, response: Crypto.encrypt(JSON.stringify(data)) });
const sent = () => JSON.parse(unseal(JSON.parse(jest.mocked(http.post).mock.lastCall![1]), Constants)!);

beforeEach(() => {
  // This clears the recorded calls but keeps the implementations, so a reply outlasts its test and
  // each test sets its own.
  jest.clearAllMocks();
  globalThis.User = { userid: 7, token: 'secret' } as typeof User;
});

test("adds device and user to a request without changing the caller's data", async () => {
  answer(wrapped({}, { result: 'success' }));
  // `platform` collides with a device field. `Post.query` spreads the device fields after the
  // data, so 'ios' replaces 'mine' in the request.
  const data = { page: 2, platform: 'mine', absent: undefined };
  await Post.post({ url: 'https://api.quillet.test/api/works', data, timeout: 0 });
  expect(sent()).toMatchObject({
    page: 2,
    platform: 'ios',
    channel: 'quillet',
    _userid: 7,
    _userId: 7,
    _token: 'secret',
  });
  expect(data).toEqual({ page: 2, platform: 'mine', absent: undefined });
  // A timeout of 0 is falsy and becomes the usual 20000.
  expect(jest.mocked(http.post).mock.lastCall![2]).toMatchObject({ timeout: 20000 });
});

test('allows more time for a request that contains a picture', async () => {
  answer(wrapped({}, { result: 'success' }));
  await Post.post({ url: 'https://api.quillet.test/api/avatar', data: { picture: 'a'.repeat(600_000) } });
  const [, body, options] = jest.mocked(http.post).mock.lastCall!;
  // At a tenth of a millisecond per character, a body of 600,000 characters needs more than 60,000
  // ms, three times the usual timeout.
  expect(options!.timeout).toBeGreaterThan(body.length / 10);
});

// Fields inside the encrypted part win: the outer `result` of 'success' never reaches the caller.
// An inner null is dropped, which leaves an empty object.
test.each([
  ['wrapped', () => wrapped({ works: [1], result: 'inner' }, { result: 'success' }), { result: 'inner', works: [1] }],
  ['empty because its `result` is null', () => wrapped({ result: null }, { result: 'success' }), {}],
  ['successful according to its code', () => wrapped({ works: [1] }, { code: 20000 }), { works: [1] }],
  [
    'not wrapped',
    () => JSON.parse(Crypto.encrypt('{"result":"success","works":[1]}')),
    { result: 'success', works: [1] },
  ],
])('accepts a response that is %s, whatever the HTTP status', async (_name, body, outcome) => {
  answer(body(), 500);
  await expect(Post.post({ url: '' })).resolves.toEqual(outcome);
});

// The second column is the text of the alert, or the marker 'toast'. 'Network Error' must match
// the whole message, so the longer text in the third row is still shown as an alert. The host name
// counts anywhere except at the very start.
test.each([
  ['昵称已被使用', '昵称已被使用'],
  ['', '服务器开小差了，请稍候重试'],
  ['Network Error: see below', 'Network Error: see below'],
  ['cannot reach api.quillet.test', 'toast'],
  ['undefined index', 'toast'],
])('when the service refuses with the message "%s", shows %s', async (message, shown) => {
  // Here `code` is text and `result` is 'fail', so the reply is a refusal, although the number
  // 20000 alone meant success above.
  answer(wrapped({ message }, { result: 'fail', code: '20000' }));
  await expect(Post.post({ url: '' })).rejects.toMatchObject({ result: 'fail', message });
  if (shown === 'toast') expect(Tools.toast).toHaveBeenCalledWith('网络似乎不太给力～');
  else expect(alerts.show).toHaveBeenCalledWith('提示信息', shown);
});

// The last three cases do get a reply: one isn't JSON, one is the JSON value null, and one has a
// `response` that can't be decrypted.
test.each([
  ['a lost connection', () => jest.mocked(http.post).mockRejectedValue(new Error('Network Error'))],
  ['a time-out', () => jest.mocked(http.post).mockRejectedValue(new Error('timeout of 20000 ms exceeded'))],
  ['an error page', () => jest.mocked(http.post).mockResolvedValue({ status: 502, headers: {}, text: '<html>' })],
  ['a response of another type', () => answer(null)],
  ['a response that is not encrypted', () => answer({ response: 'text' })],
])('shows a short toast after %s', async (_name, fail) => {
  fail();
  await expect(Post.post({ url: '' })).rejects.toThrow();
  expect(Tools.toast).toHaveBeenCalledTimes(1);
  expect(alerts.show).not.toHaveBeenCalled();
});

// `wasLogin` is the state when the request starts, `isLogin` the state when its reply is handled.
// Only the first decides: in the second row it is true, so no notice appears even though the user
// is signed out by then.
test.each([
  { wasLogin: true, isLogin: true, notices: 0 },
  // The response to another request has already signed the user out.
  { wasLogin: true, isLogin: false, notices: 0 },
  { wasLogin: false, isLogin: false, notices: 1 },
  // The app is signing the user out and will show its own message in a moment.
  { wasLogin: false, isLogin: false, isEnding: true, notices: 0 },
])(
  'shows an alert for a missing sign-in only if the user was not signed in before: %j',
  async ({ wasLogin, isLogin, isEnding, notices }) => {
    Object.assign(User, { isLogin: wasLogin, isEnding });
    answer(wrapped({ message: '请先登录', isSignedOut: true }, { result: 'fail' }));
    // Not awaited yet: `post` runs up to its first wait and has copied `isLogin` by then, so the
    // next line changes `User` while the request is under way.
    const asked = Post.post({ url: '' });
    User.isLogin = isLogin;
    await expect(asked).rejects.toMatchObject({ isSignedOut: true });
    expect(alerts.show).toHaveBeenCalledTimes(notices);
  },
);

test('repeats a request with the time of the service if the device clock is wrong', async () => {
  // One day behind the device clock.
  const time = Date.now() - 86_400_000;
  const reply = { status: 200, headers: { 'x-service-time': String(time) }, text: '{}' };
  answer(wrapped({ works: [1] }, { result: 'success' }));
  // A one-time reply is used before the standing one, so the first request gets only the time
  // header and the repeat gets the works.
  jest.mocked(http.post).mockResolvedValueOnce(reply);
  await expect(Post.post({ url: '' })).resolves.toMatchObject({ works: [1] });
  const times = jest.mocked(http.post).mock.calls.map(([, body]) => JSON.parse(body)._key - time);
  // Exactly two requests were sent. The first may carry any time, but the second must be within a
  // minute of the service.
  expect(times).toEqual([expect.any(Number), expect.any(Number)]);
  expect(Math.abs(times[1])).toBeLessThan(60_000);
});

test('learns the time of the service from every response', async () => {
  // An HTTP date has no milliseconds, so the time is rounded down to a whole second to survive the
  // conversion.
  const time = Math.floor(Date.now() / 1000) * 1000 + 86_400_000;
  const text = JSON.stringify(wrapped({}, { result: 'success' }));
  const headers = { date: new Date(time).toUTCString() };
  jest.mocked(http.post).mockResolvedValue({ status: 200, headers, text });
  await Post.post({ url: '' });
  expect(Math.abs(serviceTime() - time)).toBeLessThan(5000);
});

test('shows no message if the caller handles failures itself', async () => {
  answer({ response: JSON.stringify({ ct: '', s: '' }) });
  await expect(Post.post({ url: '', alertOnError: false })).rejects.toBe('data error');
  // The default of true replaces only undefined, so null silences messages just as false does.
  await expect(Post.post({ url: '', alertOnError: null })).rejects.toBe('data error');
  expect(alerts.show).not.toHaveBeenCalled();
  expect(Tools.toast).not.toHaveBeenCalled();
});
