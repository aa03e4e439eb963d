/*
 * Checks which screen follows the start, depending on the stored introduction key, the edition
 * setting and the sign-in, which `Splash` awaits together. `open` renders it with a navigation
 * object that has only `replace`, and lets settled promises take effect.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { keyValue } from '@/platform/keyValue';
import { Settings } from '@/services/Settings';

import Splash from './Splash';

jest.mock('@/platform/keyValue', () => ({ keyValue: { getItem: jest.fn(), setItem: jest.fn(async () => undefined) } }));
// With `isPro` false, the edition comes from the mocked setting. With `adEnabled` false, no launch
// advertisement starts.
jest.mock('@/services/Constants', () => ({ Constants: { isPro: false, adEnabled: false } }));
jest.mock('@/services/Settings', () => ({ Settings: { getItem: jest.fn() } }));
jest.mock('@/kit/Touchable', () => {
  const { Pressable } = jest.requireActual('react-native');
  return { Touchable: Pressable };
});

const replace = jest.fn();
const open = async () => {
  render(<Splash navigation={{ replace } as never} />);
  await act(async () => {});
};

const checkLogin = jest.fn();

beforeEach(() => {
  jest.clearAllMocks();
  globalThis.User = { checkLogin } as unknown as typeof User;
  // Signed out is the default. `Splash` ignores the rejection, so a missing sign-in must not keep
  // the home screen closed.
  checkLogin.mockRejectedValue(new Error('Not Login'));
});

it('shows the introduction to new users once', async () => {
  jest.mocked(keyValue.getItem).mockResolvedValue(null);
  await open();
  expect(replace).not.toHaveBeenCalled();
  // The button can be pressed without swiping, because all three pages are rendered from the
  // start.
  fireEvent.press(screen.getByText('跳过'));
  expect(replace).toHaveBeenCalledWith('homePage');
  expect(keyValue.setItem).toHaveBeenCalledWith('launch-splash-20230213', expect.stringMatching(/^\d{13}$/));
});

// Only the boolean true selects the pro edition. The string 'true' opens the standard one.
it.each([
  [true, 'homePagePro'],
  [false, 'homePage'],
  ['true', 'homePage'],
])('opens the home screen for returning users, where the setting for the pro edition is %j', async (edition, home) => {
  jest.mocked(keyValue.getItem).mockResolvedValue('1700000000000');
  jest.mocked(Settings.getItem).mockResolvedValue(edition);
  await open();
  expect(replace).toHaveBeenCalledWith(home);
});

it('waits until the stored sign-in has been read before it opens the home screen', async () => {
  jest.mocked(keyValue.getItem).mockResolvedValue('1700000000000');
  // The promise's executor runs at once and hands out `resolve`, so the test decides when the
  // sign-in has been read.
  let answer = () => {};
  checkLogin.mockReturnValue(new Promise<void>((resolve) => (answer = resolve)));
  await open();
  expect(replace).not.toHaveBeenCalled();
  await act(async () => answer());
  expect(replace).toHaveBeenCalledWith('homePage');
});

it("opens the home screen if local storage can't be read", async () => {
  jest.mocked(keyValue.getItem).mockRejectedValue(new Error('The store is broken'));
  jest.mocked(Settings.getItem).mockRejectedValue(new Error('The store is broken'));
  // Earlier tests set this global, and a failed read leaves it as it is.
  globalThis.isAppPro = undefined;
  await open();
  expect(replace).toHaveBeenCalledWith('homePage');
});
