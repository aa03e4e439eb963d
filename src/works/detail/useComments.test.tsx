import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { CommentRecord } from '@/api/comments';
import { User } from '@/models/User';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { toastStore } from '@/services/toasts';

import { useComments } from './useComments';


const ask = jest.fn();
const push = jest.spyOn(Navigator.prototype, 'push').mockImplementation(() => undefined);
const alert = jest.spyOn(alerts, 'show').mockImplementation(() => undefined);
const user = { user_id: 5, username: '听雨', avatar: '' };
const comment = (id: number, fields?: Partial<CommentRecord>): CommentRecord => ({ id, content: '好', create_at: 1, user, ...fields });

/** Answers by address; what isn't named is refused. */
let answers: Record<string, object>;

beforeEach(() => {
  push.mockClear();
  alert.mockClear();
  answers = { [API.worksComment]: { comments: [comment(1, { replyList: [comment(2, { root_id: 1, likes: 3 })] })] } };
  globalThis.post = ask.mockReset().mockImplementation(async ({ url }) => answers[url] ?? Promise.reject(new Error('Network Error')));
  globalThis.uploadMultiple = jest.fn(async () => Promise.reject(new Error('Network Error')));
  globalThis.User = new User();
  globalThis.User.saveToken({ user_id: 7, username: '', avatar: '', token: 'of 7' });
});

async function open() {
  const { result } = renderHook(() => useComments(9));
  await waitFor(() => expect(result.current.list.items).toHaveLength(1));
  return result;
}
const sent = () => ask.mock.calls.map(([{ url, data }]) => url === API.worksCommentPost && data).filter(Boolean);

test('a comment that fails keeps whom it answers, for the next try', async () => {
  const comments = await open();
  act(() => comments.current.actions.reply(comment(2, { root_id: 1 })));
  expect(await act(() => comments.current.sendText(' 谢谢 ', []))).toBeUndefined();
  expect(comments.current.answered?.comment.id).toBe(2);

  answers[API.worksCommentPost] = { comment: comment(3, { root_id: 1, content: '谢谢' }) };
  await act(() => comments.current.sendText('谢谢', []));
  const [first, second] = sent();
  expect(first).toMatchObject({ works_id: 9, content: '谢谢', reply_id: 2, mentions: [] });
  // By the same name the service knows the second one for the first.
  expect(second).toEqual(first);
  expect(comments.current.answered).toBeUndefined();
  expect(comments.current.list.items[0].replyList!.map(({ id }) => id)).toEqual([2, 3]);
});

test.each([
  ['', '请输入评论内容'],
  ['好'.repeat(601), '请不要超过600个字'],
])('a text of the wrong length is not sent', async (text, reason) => {
  const comments = await open();
  await act(() => comments.current.sendText(text));
  expect(sent()).toEqual([]);
  expect(alert.mock.calls[0][0]).toBe(reason);
});

test('a like that fails is taken back', async () => {
  const comments = await open();
  const reply = () => comments.current.list.items[0].replyList![0];
  let liking: Promise<void>;
  act(() => void (liking = comments.current.actions.like(reply())));
  expect(reply()).toMatchObject({ hasLiked: true, likes: 4 });
  await act(() => liking);
  expect(reply()).toMatchObject({ hasLiked: false, likes: 3 });
});

test('pictures that can’t be uploaded are told of, and nothing stays in the way', async () => {
  const comments = await open();
  await act(() => comments.current.sendPictures([{ uri: 'a.jpg', width: 1, height: 1 }]));
  expect(toastStore.current().map(({ content }) => content)).toEqual(['文件上传失败，请重试']);
  expect(comments.current.isSendingPictures).toBe(false);
  expect(sent()).toEqual([]);
});

test('a new comment brings the others that could not be loaded before', async () => {
  const { [API.worksComment]: loaded, ...others } = answers;
  answers = { ...others, [API.worksCommentPost]: { comment: comment(3) } };
  const { result } = renderHook(() => useComments(9));
  await waitFor(() => expect(result.current.list.failure).toBeDefined());
  answers[API.worksComment] = loaded;
  await act(() => result.current.sendText('好'));
  expect(result.current.list.items.map(({ id }) => id)).toEqual([1]);
});

test('a visitor is asked to sign in before anything is sent', async () => {
  const comments = await open();
  act(() => globalThis.User.logout());
  await act(async () => {
    await comments.current.sendText('好');
    await comments.current.sendPictures([{ uri: 'a.jpg', width: 1, height: 1 }]);
    await comments.current.actions.like(comment(1));
  });
  expect(push.mock.calls).toEqual(Array(3).fill(['preLogin']));
  expect(uploadMultiple).not.toHaveBeenCalled();
});
