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
  ['adds a new comment at the top', addComment(comments, comment(5)), [[5], [2], [1, 3, 4]]],
  [
    'adds a new reply at the end of its thread',
    addComment(comments, comment(5, { root_id: 1, reply_id: 3 })),
    [[2], [1, 3, 4, 5]],
  ],
  ['doesn’t add a comment or reply twice', addComment(addComment(comments, comment(1)), comment(4)), ids(comments)],
  ['ignores a reply to a deleted comment', addComment(comments, comment(5, { root_id: 9 })), [[2], [1, 3, 4]]],
  [
    'adds loaded replies before the viewer’s own reply',
    addReplies(addComment(comments, comment(9, { root_id: 1 })), 1, { replyList: [comment(5), comment(9)] }),
    [[2], [1, 3, 4, 5, 9]],
  ],
  ['removes a single reply', removeReply(comments, 3), [[2], [1, 4]]],
])('%s', (_, changed, expected) => expect(ids(changed)).toEqual(expected));

test('changes a reply without replacing the other records', () => {
  const changed = changeComment(comments, 4, { hasLiked: true });
  expect(changed[1].replyList![1].hasLiked).toBe(true);
  expect(changed[0]).toBe(comments[0]);
  expect(changed[1].replyList![0]).toBe(comments[1].replyList![0]);
});
