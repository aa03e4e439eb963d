import { act, render, screen } from '@testing-library/react-native';

import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';
import { RefreshableView } from '@/widgets/RefreshableView';

import { MutualFriends } from './MutualFriends';

test('all friends can be reached after a refresh that was faster than the next page', async () => {
  const all = Array.from({ length: 60 }, (_, index) => ({ id: 60 - index, user_id: 60 - index, username: '' }));
  let line = Promise.resolve();
  const getFriends = async ({ lastId = 0 }) => {
    if (lastId) await line;
    return all.filter(({ id }) => !lastId || id < lastId).slice(0, 20);
  };
  Object.assign(globalThis, { User: { getFriends } });
  const user = { user_id: 99, username: '', avatar: '', token: 'of 99' };
  AppStore.dispatch(StoreActions.userActions.setUser({ user }));
  render(<MutualFriends />);
  await act(async () => {});

  const list = () => screen.UNSAFE_getByType(RefreshableView).props;
  let release = () => {};
  line = new Promise((resolve) => (release = resolve));
  await act(async () => void list().onInfinite!());
  await act(async () => list().onRefresh!());
  await act(async () => release());
  await act(async () => list().onInfinite!());
  await act(async () => list().onInfinite!());
  expect(list().data).toEqual(all);
});
