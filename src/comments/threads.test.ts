import type { CommentRecord } from '@/api/comments';

import { addComment, addReplies, changeComment, removeReply } from './threads';

const comment = (id: number, fields?: Partial<CommentRecord>): CommentRecord => ({
  id,
  content: '',
  create_at: 0,
  user: { user_id: 1, username: '', avatar: '' },
  ...fields,
});
const comments = [comment(2), comment(1, { replyList: [comment(3, { root_id: 1 }), comment(4, { root_id: 1 })] })];
const ids = (list: CommentRecord[]) =>
  list.map(({ id, replyList = [] }) => [id, ...replyList.map((reply) => reply.id)]);

test.each([
  ['a new comment stands first', addComment(comments, comment(5)), [[5], [2], [1, 3, 4]]],
  ['a new reply ends its thread', addComment(comments, comment(5, { root_id: 1, reply_id: 3 })), [[2], [1, 3, 4, 5]]],
  ['what had arrived before is there once', addComment(addComment(comments, comment(1)), comment(4)), ids(comments)],
  [
    'a reply to a thread that has gone shows nowhere',
    addComment(comments, comment(5, { root_id: 9 })),
    [[2], [1, 3, 4]],
  ],
  [
    'more of a thread goes before an own reply',
    addReplies(addComment(comments, comment(9, { root_id: 1 })), 1, { replyList: [comment(5), comment(9)] }),
    [[2], [1, 3, 4, 5, 9]],
  ],
  ['a reply goes alone', removeReply(comments, 3), [[2], [1, 4]]],
])('%s', (_, changed, expected) => expect(ids(changed)).toEqual(expected));

test('a change reaches a reply and leaves the other records alone', () => {
  const changed = changeComment(comments, 4, { hasLiked: true });
  expect(changed[1].replyList![1].hasLiked).toBe(true);
  expect(changed[0]).toBe(comments[0]);
  expect(changed[1].replyList![0]).toBe(comments[1].replyList![0]);
});
