/*
 * Checks that an open page gets a new address when the user signs in. `WebPage` is mocked, so the
 * address can be read from its props.
 */
import { act } from '@testing-library/react-native';

import { User } from '@/models/User';
import { WebPage } from '@/platform/WebPage';
import { isOwnPage } from '@/services/ownPages';

import { renderScreen } from '../../../test/renderScreen';
import MyWebView from './MyWebView';

jest.mock('@/platform/WebPage', () => ({ WebPage: jest.fn(() => null) }));
jest.mock('@/services/ownPages');

test('a page that has asked for a sign-in learns who it is', async () => {
  jest.mocked(isOwnPage).mockReturnValue(true);
  // Nobody is signed in yet, so the null token appears as the word "null".
  globalThis.User = new User();
  renderScreen(<MyWebView url="https://quillet.example/shop" />, {});
  // Looks at the latest render on each call, so it also sees the address after the sign-in.
  const address = () => jest.mocked(WebPage).mock.lastCall![0].uri;
  expect(address()).toContain('token=null');
  await act(async () => globalThis.User.saveToken({ user_id: 7, username: '', avatar: '', token: 'of-7' }));
  expect(address()).toContain('userid=7&user_id=7&token=of-7');
});
