/*
 * Renders the hook against the real store and a fake page source, then changes the user or the
 * question and looks at the rows. The store is shared, so the user whom one test leaves behind is
 * the one with whom the next begins.
 */
import { act, renderHook } from '@testing-library/react-native';

import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { usePagedList } from './usePagedList';

const signIn = (user_id: number) =>
  AppStore.dispatch(
    StoreActions.userActions.setUser({ user: { user_id, username: '', avatar: '', token: `of ${user_id}` } }),
  );
const signOut = () => AppStore.dispatch(StoreActions.userActions.logout());

test('a list is loaded for each search, reloaded when a guest signs in, and cleared on sign-out', async () => {
  // Only successful answers raise this number, so the id of the row tells which load produced it.
  // A rejected request leaves it as it was.
  let answer = 0;
  const fetchPage = jest.fn(async () => [{ id: ++answer }]);
  const view = renderHook(({ question }: { question: string | null }) => usePagedList(fetchPage, question), {
    initialProps: { question: '春' as string | null },
  });
  const ids = () => view.result.current.list.items.map(({ id }) => id);
  // Lets the promise of the pending request settle before the rows are read.
  await act(async () => {});
  expect(ids()).toEqual([1]);

  // A guest's sign-in reads the pages again without clearing them first, so row 1 survives the
  // failure.
  fetchPage.mockRejectedValueOnce(new Error('Network Error'));
  await act(async () => void signIn(7));
  expect(ids()).toEqual([1]);
  await act(async () => void signOut());
  expect(ids()).toEqual([2]);
  await act(async () => void signIn(7));
  expect(ids()).toEqual([3]);
  await act(async () => view.rerender({ question: '秋' }));
  expect(ids()).toEqual([4]);

  // Here user 7 changes to user 8, which clears the rows before the request. Its failure therefore
  // leaves an empty list.
  fetchPage.mockRejectedValueOnce(new Error('Network Error'));
  await act(async () => void signIn(8));
  expect(ids()).toEqual([]);

  await act(async () => view.result.current.loader.load());
  expect(ids()).toEqual([5]);
  await act(async () => {
    signOut();
    view.rerender({ question: null });
  });
  expect(ids()).toEqual([]);
  // Five successful answers and two failures. The null question sent no request.
  expect(fetchPage).toHaveBeenCalledTimes(7);
});

// Needs a guest at the start, which the sign-out at the end of the previous test provides.
test('keepsGuestRows prevents a reload when a guest signs in', async () => {
  const fetchPage = jest.fn(async () => [{ id: 1 }]);
  renderHook(() => usePagedList(fetchPage, '', { keepsGuestRows: true }));
  await act(async () => {});
  await act(async () => void signIn(7));
  expect(fetchPage).toHaveBeenCalledTimes(1);
});

test('a list counts as loading from its first render', async () => {
  const isLoading: boolean[] = [];
  renderHook(() => isLoading.push(usePagedList(async () => []).list.request !== null));
  await act(async () => {});
  expect([isLoading[0], isLoading.at(-1)]).toEqual([true, false]);
});
