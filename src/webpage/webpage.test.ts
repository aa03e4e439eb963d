/** Tests which web pages receive the signed-in user, and which can call functions of the app. */
import { album } from '@/platform/album';
import { payments } from '@/platform/payments';

import { answerPage } from './bridge';
import { pageAddress } from './pageAddress';

// Jest moves these mocks above the imports, so `answerPage` and `pageAddress` already run against
// them when their modules load.
jest.mock('@/platform/deployment', () => ({
  deployment: {
    get: (name: string) => ({ ownPageHosts: 'www.quillet.example', allowedPageRoutes: 'search' })[name] ?? '',
  },
}));
jest.mock('@/platform/album', () => ({ album: { save: jest.fn(async () => ({})) } }));
jest.mock('@/platform/payments', () => ({ payments: { pay: jest.fn(async () => undefined) } }));

const visitor = { userid: 42, token: 'secret' };

// Each row pairs a URL with the beginning of the expected result. Where both are the same, the URL
// must come back unchanged.
test.each([
  ['https://www.quillet.example/a', 'https://www.quillet.example/a?userid=42&user_id=42&token=secret&from=app'],
  ['https://www.quillet.example/a?b=1#c', 'https://www.quillet.example/a?b=1#c&userid=42'],
  ['http://www.quillet.example/a', 'http://www.quillet.example/a'],
  ['https://www.quillet.example@evil.example/a', 'https://www.quillet.example@evil.example/a'],
  ['https://evil.example/?www.quillet.example', 'https://evil.example/?www.quillet.example'],
])('loads %s as %s…', (url, begins) => {
  // The fixed time of 1 replaces the clock, so the result doesn't vary between runs.
  const address = pageAddress(url, visitor, false, 1);
  expect(address.startsWith(begins)).toBe(true);
  // An own page's expected beginning is longer than its URL, so the token must be present. This
  // also covers the second row, whose beginning stops before the token.
  expect(address.includes('secret')).toBe(begins !== url);
});

const close = jest.fn();
const push = jest.fn();
let isVisible = true;
const page = { navigator: { push, isVisible: () => isVisible } as any, close, reply: jest.fn() };
/**
 * Strings are sent as they are, so that text which isn't valid JSON can reach `answerPage`. Other
 * values are serialized first.
 */
const send = (message: unknown, isOwn = true) =>
  answerPage(typeof message === 'string' ? message : JSON.stringify(message), isOwn, page);

test('a third-party page can only close itself', async () => {
  await send({ type: 'alipay', params: 'order' }, false);
  await send({ type: 'save-image', base64: 'aGk=' }, false);
  await send({ type: 'pop' }, false);
  expect(payments.pay).not.toHaveBeenCalled();
  expect(album.save).not.toHaveBeenCalled();
  expect(close).toHaveBeenCalledTimes(1);
});

test('a covered page opens nothing', async () => {
  isVisible = false;
  await send({ type: 'create-works' });
  expect(push).not.toHaveBeenCalled();
  isVisible = true;
  await send({ type: 'create-works' });
  expect(push).toHaveBeenCalledTimes(1);
  // Forgets the call counted above, because the last test expects that `push` wasn't called at
  // all.
  push.mockClear();
});

test('the app chooses the name of a stored picture, and allows only the extensions of pictures', async () => {
  await send({ type: 'save-image', base64: 'data:image/png;base64,aGk=', format: '../../evil.sh' });
  await send({ type: 'save-image', base64: 'aGk=', format: 'png' });
  // The first message asks for an extension that isn't in the list, so its path ends in .jpg,
  // although its data URL says PNG.
  const paths = (album.save as jest.Mock).mock.calls.map(([path]) => path);
  expect(paths).toEqual([expect.stringMatching(/\/quillet\/\d+\.jpg$/), expect.stringMatching(/\/quillet\/\d+\.png$/)]);
});

test('ignores invalid messages', async () => {
  for (const message of [
    'not JSON',
    'null',
    {},
    { type: 5 },
    { type: 'toString' },
    { type: 'app-page', page: 'userSettings' },
  ]) {
    await send(message);
  }
  expect(push).not.toHaveBeenCalled();
});
