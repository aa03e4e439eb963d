import { act, renderHook, waitFor } from '@testing-library/react-native';

import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';

import { useTextComments } from './talkTexts';

test('nobody asks for a text that the user has just deleted', async () => {
  const text = { id: 5, user_id: 7, user_name: '听雨', avatar: '', content: '好', create_at: 1, comment: [] };
  const post = jest.fn(async ({ url }: { url: string }) => (url === API.vellumora.comments ? { result: text } : {}));
  globalThis.post = post as never;
  jest.spyOn(alerts, 'show').mockImplementation((_title, _line, buttons) => buttons!.at(-1)!.onPress!());

  const { result } = renderHook(() => useTextComments(5));
  await waitFor(() => expect(result.current.list.items).toHaveLength(1));
  act(() => result.current.actions.askToRemove(result.current.list.items[0]));
  await waitFor(() => expect(result.current.list.items).toEqual([]));
  // The end of the emptied list is in sight.
  await act(() => result.current.loader.loadMore());
  expect(post.mock.calls.map(([{ url }]) => url)).toEqual([API.vellumora.comments, API.vellumora.delWorks]);
});
