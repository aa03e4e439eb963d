import { render, screen } from '@testing-library/react-native';

import { UserList } from './UserList';

test.each([
  ['the search finds nobody', async () => [], '没有找到用户，请换个关键词试试'],
  ['the request fails', () => Promise.reject(new Error('Network Error')), '点击重新加载'],
])('shows a notice when %s', async (_case, searchUser, notice) => {
  Object.assign(globalThis, { User: { searchUser } });
  render(<UserList keywords="海" />);
  await screen.findByText(notice);
});
