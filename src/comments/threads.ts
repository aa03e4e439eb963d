/** Functions that change a list of comments without mutating it. Each comment contains the replies in its thread. */
import type { CommentRecord } from '@/api/comments';

/**
 * Adds a new comment at the top of the list, or a new reply at the end of its thread. A comment that the list already
 * contains isn't added again.
 */
export function addComment(comments: CommentRecord[], comment: CommentRecord): CommentRecord[] {
  const isThere = ({ id, replyList = [] }: CommentRecord): boolean => id === comment.id || replyList.some(isThere);
  if (comments.some(isThere)) return comments;
  if (!comment.root_id) return [{ ...comment, replyList: [] }, ...comments];
  return comments.map((root) =>
    root.id === comment.root_id ? { ...root, replyList: [...(root.replyList ?? []), comment] } : root,
  );
}

/**
 * Adds further replies to a thread, sorted by id. The thread may already contain a reply that the viewer has just
 * written, which stays at the end.
 */
export function addReplies(
  comments: CommentRecord[],
  id: number,
  more: Pick<CommentRecord, 'replyList' | 'next_reply'>,
): CommentRecord[] {
  return comments.map((root) => {
    if (root.id !== id) return root;
    const known = new Map([...(root.replyList ?? []), ...(more.replyList ?? [])].map((reply) => [reply.id, reply]));
    return {
      ...root,
      replyList: [...known.values()].sort((one, other) => one.id - other.id),
      next_reply: more.next_reply,
    };
  });
}

/** Changes some fields of a comment or reply. */
export function changeComment(comments: CommentRecord[], id: number, fields: Partial<CommentRecord>): CommentRecord[] {
  return comments.map((comment) => {
    if (comment.id === id) return { ...comment, ...fields };
    const { replyList = [] } = comment;
    return replyList.some((reply) => reply.id === id)
      ? { ...comment, replyList: changeComment(replyList, id, fields) }
      : comment;
  });
}

/** Removes a reply from its thread. */
export function removeReply(comments: CommentRecord[], id: number): CommentRecord[] {
  return comments.map((comment) =>
    comment.replyList?.some((reply) => reply.id === id)
      ? { ...comment, replyList: comment.replyList.filter((reply) => reply.id !== id) }
      : comment,
  );
}
