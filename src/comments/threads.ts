/** Comments as plain records: one that answers no other holds the thread of its replies. */
import type { CommentRecord } from '@/api/comments';

/** A new comment stands first, a new reply at the end of its thread. One that had arrived before stays in its place. */
export function addComment(comments: CommentRecord[], comment: CommentRecord): CommentRecord[] {
  const isThere = ({ id, replyList = [] }: CommentRecord): boolean => id === comment.id || replyList.some(isThere);
  if (comments.some(isThere)) return comments;
  if (!comment.root_id) return [{ ...comment, replyList: [] }, ...comments];
  return comments.map((root) =>
    root.id === comment.root_id ? { ...root, replyList: [...(root.replyList ?? []), comment] } : root,
  );
}

/** Puts more of a thread behind what is there. A reply of the viewer may stand there already, and stays the last. */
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

/** Changes some fields of a comment, wherever it stands. */
export function changeComment(comments: CommentRecord[], id: number, fields: Partial<CommentRecord>): CommentRecord[] {
  return comments.map((comment) => {
    if (comment.id === id) return { ...comment, ...fields };
    const { replyList = [] } = comment;
    return replyList.some((reply) => reply.id === id)
      ? { ...comment, replyList: changeComment(replyList, id, fields) }
      : comment;
  });
}

/** Takes a reply out of its thread. */
export function removeReply(comments: CommentRecord[], id: number): CommentRecord[] {
  return comments.map((comment) =>
    comment.replyList?.some((reply) => reply.id === id)
      ? { ...comment, replyList: comment.replyList.filter((reply) => reply.id !== id) }
      : comment,
  );
}
