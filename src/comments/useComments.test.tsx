import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { CommentRecord, PlainComment } from '@/api/comments';
import { User } from '@/models/User';
import { commentSubject, Works } from '@/models/Works';
import { alerts } from '@/platform/alerts';
import { RefusedFile } from '@/platform/failures';
import { Navigator } from '@/services/navigation/Navigator';
import { toastStore } from '@/services/toasts';

import { commentOf, type CommentSource } from './source';
import { useComments } from './useComments';

const push = jest.spyOn(Navigator.prototype, 'push').mockImplementation(() => undefined);
const alert = jest.spyOn(alerts, 'show').mockImplementation(() => undefined);
const user = { user_id: 5, username: '听雨', avatar: '' };
const comment = (id: number, fields?: Partial<CommentRecord>): CommentRecord => ({
  id,
  content: '好',
  create_at: 1,
  user,
  ...fields,
});
const refuse = async () => Promise.reject(new Error('Network Error'));

const asks = { fetch: jest.fn(), send: jest.fn(), remove: jest.fn(), like: jest.fn() };
let source: CommentSource;

beforeEach(() => {
  push.mockClear();
  alert.mockClear();
  for (const asked of Object.values(asks)) asked.mockReset().mockImplementation(refuse);
  asks.fetch.mockResolvedValue([comment(1, { replyList: [comment(2, { root_id: 1, likes: 3 })] })]);
  source = { ...asks, subject: 'moods 9', pictures: { scene: 'comment', oss: false } };
  globalThis.post = jest.fn(async () => ({}) as never);
  globalThis.uploadMultiple = jest.fn(refuse);
  globalThis.User = new User();
  globalThis.User.saveToken({ user_id: 7, username: '', avatar: '', token: 'of 7', knowsPublications: true });
});

async function open() {
  const { result } = renderHook(() => useComments(source));
  await waitFor(() => expect(result.current.list.items).toHaveLength(1));
  return result;
}

test('a reply that couldn’t be sent is still a reply at the next attempt', async () => {
  const comments = await open();
  act(() => comments.current.actions.reply(comment(2, { root_id: 1 })));
  expect(await act(() => comments.current.sendText(' 谢谢 ', []))).toBeUndefined();
  expect(comments.current.answered?.id).toBe(2);

  asks.send.mockResolvedValue(comment(3, { root_id: 1, content: '谢谢' }));
  await act(() => comments.current.sendText('谢谢', []));
  const [[first], [second]] = asks.send.mock.calls;
  expect(first).toMatchObject({ content: '谢谢', reply_id: 2, mentions: [] });
  // Both requests have the same `sendId`, by which the service recognises the second as a repetition.
  expect(second).toEqual(first);
  expect(comments.current.answered).toBeUndefined();
  expect(comments.current.list.items[0].replyList!.map(({ id }) => id)).toEqual([2, 3]);
});

test('a reply without a response is repeated as a reply, even if the form was reset', async () => {
  const comments = await open();
  act(() => comments.current.actions.reply(comment(2, { root_id: 1 })));
  await act(() => comments.current.sendText('明天见'));
  act(() => comments.current.forgetAnswered());
  for (const text of ['明天见', '好']) await act(() => comments.current.sendText(text));
  const [[lost], [again], [other]] = asks.send.mock.calls;
  expect(again).toEqual(lost);
  expect(other).toMatchObject({ reply_id: 0 });
});

test('a comment without a response has the same `sendId` when it is typed again on another screen', async () => {
  jest.mocked(post).mockImplementation(refuse);
  await new Works({ id: 9 }).postComment('好雨').catch(() => undefined);
  const { sendId } = jest.mocked(post).mock.lastCall![0].data as { sendId: string };
  source.subject = commentSubject(9);
  const comments = await open();
  await act(() => comments.current.sendText('好雨'));
  expect(asks.send).toHaveBeenCalledWith({ content: '好雨', reply_id: 0, mentions: [], sendId });
});

test.each([
  ['', '请输入评论内容'],
  ['好'.repeat(601), '请不要超过600个字'],
])('a text of the wrong length is not sent', async (text, reason) => {
  const comments = await open();
  await act(() => comments.current.sendText(text));
  expect(asks.send).not.toHaveBeenCalled();
  expect(alert.mock.calls[0][0]).toBe(reason);
});

test('a failed like is reverted, and repeated taps send only one request', async () => {
  const comments = await open();
  const reply = () => comments.current.list.items[0].replyList![0];
  let liking: Promise<void>;
  act(() => void (liking = comments.current.actions.like(reply())));
  expect(reply()).toMatchObject({ hasLiked: true, likes: 4 });
  await act(() => comments.current.actions.like(reply()));
  await act(() => liking);
  expect(reply()).toMatchObject({ hasLiked: false, likes: 3 });
  expect(asks.like).toHaveBeenCalledTimes(1);
  await act(() => comments.current.actions.like(reply()));
  expect(asks.like).toHaveBeenCalledTimes(2);
});

test('sends pictures with the URLs of the uploaded files, in the same order', async () => {
  const comments = await open();
  const pictures = ['a.jpg', 'b.jpg'].map((uri, index) => ({ uri, width: index + 1, height: 1 }));
  await act(() => comments.current.sendPictures(pictures));
  expect(toastStore.current().map(({ content }) => content)).toEqual(['文件上传失败，请重试']);
  jest.mocked(uploadMultiple).mockRejectedValueOnce(new RefusedFile('图片太大了，请换一张'));
  await act(() => comments.current.sendPictures(pictures));
  expect(toastStore.current().at(-1)!.content).toBe('图片太大了，请换一张');
  expect(comments.current.isSendingPictures).toBe(false);
  expect(asks.send).not.toHaveBeenCalled();

  jest.mocked(uploadMultiple).mockResolvedValue(['/1', '/2']);
  await act(() => comments.current.sendPictures(pictures));
  expect(asks.send.mock.calls[0][0]).toMatchObject({
    content: '',
    pictures: [
      { uri: '/1', width: 1, height: 1 },
      { uri: '/2', width: 2, height: 1 },
    ],
  });
});

test('pictures without a response are repeated as the same comment, and later sent as a new one', async () => {
  const comments = await open();
  let count = 0;
  jest.mocked(uploadMultiple).mockImplementation(async ({ items, arrived }) =>
    items.map(({ uri }) => {
      const address = arrived?.get(uri) ?? `/${++count}`;
      arrived?.set(uri, address);
      return address;
    }),
  );
  asks.send.mockReset().mockImplementationOnce(refuse).mockResolvedValue(comment(3));
  for (let time = 0; time < 3; time++)
    await act(() => comments.current.sendPictures([{ uri: 'a.jpg', width: 1, height: 1 }]));
  const [lost, again, next] = asks.send.mock.calls.map(([sent]) => sent);
  expect(again).toEqual(lost);
  expect(next).not.toEqual(lost);
});

test('a new comment reloads the list if it couldn’t be loaded before', async () => {
  asks.fetch.mockImplementationOnce(refuse);
  asks.send.mockResolvedValue(comment(3));
  const { result } = renderHook(() => useComments(source));
  await waitFor(() => expect(result.current.list.failure).toBeDefined());
  await act(() => result.current.sendText('好'));
  expect(result.current.list.items.map(({ id }) => id)).toEqual([1]);
});

test('reloads the list if the user decides not to repeat a comment', async () => {
  globalThis.User.knowsPublications = undefined;
  const comments = await open();
  await act(() => comments.current.sendText('雪停了'));
  asks.fetch.mockResolvedValue([comment(3), comment(1)]);
  alert.mockImplementationOnce((_title, _text, buttons) => buttons![0].onPress!());
  await act(() => comments.current.sendText('雪停了'));
  expect(asks.send).toHaveBeenCalledTimes(1);
  await waitFor(() => expect(comments.current.list.items.map(({ id }) => id)).toEqual([3, 1]));
});

test('reloads the list if the response doesn’t contain the new comment', async () => {
  const comments = await open();
  asks.send.mockResolvedValue(undefined);
  asks.fetch.mockResolvedValue([comment(3), comment(1)]);
  expect(await act(() => comments.current.sendText('好'))).toBeDefined();
  expect(comments.current.list.items.map(({ id }) => id)).toEqual([3, 1]);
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

test('a comment can be deleted by its author and by the owner of the subject, but not by visitors', async () => {
  source.ownerId = 8;
  const { mayRemove } = (await open()).current.actions;
  expect([5, 8, 7, 0].map((viewer) => mayRemove(comment(1), viewer))).toEqual([true, true, false, false]);
  expect(mayRemove(comment(1, { user: { ...user, user_id: 0 } }), 0)).toBe(false);
});

test('removes a deleted comment from the list even if the response was lost', async () => {
  const comments = await open();
  asks.fetch.mockResolvedValue([]);
  alert.mockImplementationOnce((_title, _message, buttons) => buttons![1].onPress!());
  await act(async () => comments.current.actions.askToRemove(comment(1)));
  await waitFor(() => expect(comments.current.list.items).toEqual([]));
});

test('converts the comments on talks and moods to the common format', () => {
  const plain: PlainComment = {
    id: 1,
    user_id: 5,
    user_name: '听雨',
    avatar: '',
    content: ' 好 ',
    create_at: 1,
    is_like: true,
  };
  const picture = { type: 'image' as const, uri: '/1', width: 1, height: 1 };
  const answer = { ...plain, id: 2, root_id: 1, comment_user: { user_id: 7, user_name: '晚风' } };
  const own = {
    ...plain,
    id: 3,
    content: 'attachments',
    attachments: [picture],
    comment_user: { user_id: 5, user_name: '听雨' },
  };
  expect(commentOf({ ...plain, replies: [answer, own] })).toMatchObject({
    content: '好',
    user,
    hasLiked: true,
    replyList: [{ reply: { user: { username: '晚风' } } }, { content: '', reply: undefined }],
  });
});
