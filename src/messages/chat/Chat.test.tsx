import { screen } from '@testing-library/react-native';

import { User } from '@/models/User';

import { renderScreen } from '../../../test/renderScreen';
import Chat from './Chat';
import { Talk } from './Talk';

it('never cuts the title within an emoji', () => {
  globalThis.User = new User();
  globalThis.User.saveToken({ user_id: 7, username: '', avatar: '', token: 'of-7' });
  const state = { lines: [], isLoading: false, isLoadingOlder: false, hasOlder: false };
  const talk = { watch: () => () => undefined, getState: () => state, open: async () => undefined };
  jest.spyOn(Talk, 'with').mockReturnValue({ ...talk, close() {}, setInFront() {} } as never);
  renderScreen(<Chat toUser={{ chatId: '5-a', username: '住在江边的一家三口👩‍👩‍👧和一只猫' }} />, {});
  expect(screen.getByText('住在江边的一家三口👩‍👩‍👧...')).toBeTruthy();
});
