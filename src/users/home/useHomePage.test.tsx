import { act, renderHook, waitFor } from '@testing-library/react-native';

import { useHomePage } from './useHomePage';

test('the counts on a user’s page come from the latest request, although an earlier response arrives after it', async () => {
  const answers: ((reply: object) => void)[] = [];
  const home = () => new Promise((resolve) => answers.push(resolve));
  Object.assign(globalThis, { User: { home, token: 'of 7' }, post: async () => ({}) });
  const { result } = renderHook(() => useHomePage(5, 0));
  act(() => result.current.renew());
  await act(async () => answers[1]({ works: [], followeds: 12 }));
  await act(async () => answers[0]({ works: [], followeds: 11 }));
  expect(result.current.info?.followeds).toBe(12);
});

test('favourites that were hidden because their author was blocked return when the author is unblocked', async () => {
  const home = async () => ({ works: [{ id: 3 }, { id: 4 }] });
  Object.assign(globalThis, { User: { home, token: 'of 7' }, post: async () => ({}) });
  const { result } = renderHook(() => useHomePage(7, 2));
  const shown = () => result.current.paged.list.items.length;
  await waitFor(() => expect(shown()).toBe(2));
  act(() => EventEmitter.emit('works-deleted', { id: 4 }));
  expect(shown()).toBe(1);
  act(() => EventEmitter.emit('user-unblocked'));
  await waitFor(() => expect(shown()).toBe(2));
});
