import { act, renderHook, waitFor } from '@testing-library/react-native';

import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';

import { useTextComments } from './talkTexts';

const text = { id: 5, user_id: 7, user_name: '听雨', avatar: '', content: '好', create_at: 1, comment: [] };

test.each([
  ['says whether there are more pages', true],
  ['only returns their number', false],
])('loads all comments on a text if the server %s', async (_, tells) => {
  const said = [11, 12, 13, 14, 15].map((id) => ({ ...text, id }));
  globalThis.post = (async ({ data: { page } }: { data: { page: number } }) => ({
    result: { ...text, comments: said.length, comment: said.slice(2 * page - 2, 2 * page) },
    ...(tells && { noMoreData: page === 3 }),
  })) as never;
  const { result } = renderHook(() => useTextComments(5));
  await waitFor(() => expect(result.current.list.items).toHaveLength(1));
  const shown = () => result.current.list.items[0];
  for (let page = 2; page <= 3; page++) await act(() => result.current.actions.showReplies(shown()));
  expect(shown().replyList!.map(({ id }) => id)).toEqual([11, 12, 13, 14, 15]);
  expect(shown().next_reply).toBeUndefined();
});

test('doesn’t request a text that the user has just deleted', async () => {
  const post = jest.fn(async ({ url }: { url: string }) => (url === API.vellumora.comments ? { result: text } : {}));
  globalThis.post = post as never;
  jest.spyOn(alerts, 'show').mockImplementation((_title, _line, buttons) => buttons!.at(-1)!.onPress!());

  const { result } = renderHook(() => useTextComments(5));
  await waitFor(() => expect(result.current.list.items).toHaveLength(1));
  act(() => result.current.actions.askToRemove(result.current.list.items[0]));
  await waitFor(() => expect(result.current.list.items).toEqual([]));
  // The list is empty now, so its end is visible, which would normally load the next page.
  await act(() => result.current.loader.loadMore());
  expect(post.mock.calls.map(([{ url }]) => url)).toEqual([API.vellumora.comments, API.vellumora.delWorks]);
});
