import { act, renderHook } from '@testing-library/react-native';

import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { usePagedList } from './usePagedList';

const signIn = (user_id: number) =>
  AppStore.dispatch(
    StoreActions.userActions.setUser({ user: { user_id, username: '', avatar: '', token: `of ${user_id}` } }),
  );
const signOut = () => AppStore.dispatch(StoreActions.userActions.logout());

test('a list is loaded for each question, and leaves with the person it was loaded for', async () => {
  let answer = 0;
  const fetchPage = jest.fn(async () => [{ id: ++answer }]);
  const view = renderHook(({ question }: { question: string | null }) => usePagedList(fetchPage, question), {
    initialProps: { question: '春' as string | null },
  });
  const ids = () => view.result.current.list.items.map(({ id }) => id);
  await act(async () => {});
  expect(ids()).toEqual([1]);

  await act(async () => void signIn(7));
  expect(ids()).toEqual([1]);
  await act(async () => view.rerender({ question: '秋' }));
  expect(ids()).toEqual([2]);

  fetchPage.mockRejectedValueOnce(new Error('Network Error'));
  await act(async () => void signIn(8));
  expect(ids()).toEqual([]);

  await act(async () => view.result.current.loader.load());
  expect(ids()).toEqual([3]);
  await act(async () => {
    signOut();
    view.rerender({ question: null });
  });
  expect(ids()).toEqual([]);
  expect(fetchPage).toHaveBeenCalledTimes(4);
});
