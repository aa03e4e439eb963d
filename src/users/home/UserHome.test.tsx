import { act, screen } from '@testing-library/react-native';

import { followCache } from '@/models/followCache';

import { renderScreen } from '../../../test/renderScreen';
import UserHome from './UserHome';

test('the buttons for a followed user appear together, once the page can open the chat', async () => {
  let answer = (_reply: object) => {};
  const home = () => new Promise((resolve) => (answer = resolve));
  Object.assign(globalThis, { User: { home, token: 'of 7', isLogin: true }, post: async () => ({}) });
  followCache.set({ user_id: 5 }, true);
  renderScreen(<UserHome _user={{ user_id: 5, username: '听雨' }} />, {});
  await act(async () => {});
  expect(screen.queryByText(/已关注|发消息/)).toBeNull();
  const user = { user_id: 5, username: '听雨', chatId: '5-a' };
  await act(async () => answer({ works: [], total: 0, hasFollowed: true, user }));
  screen.getByText('已关注');
  screen.getByText('发消息');
});
