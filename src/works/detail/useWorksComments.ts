import type { CommentSource } from '@/comments/source';
import { addComment } from '@/comments/threads';
import { useComments } from '@/comments/useComments';
import { useReturn } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { commentSubject, Works } from '@/models/Works';
import { API } from '@/services/endpoints';

const commentsOn = (works_id: number, first?: number): CommentSource => ({
  subject: commentSubject(works_id),
  hasMentions: true,
  pictures: { scene: 'comment', oss: false },
  fetch: (page) => ask(API.worksComment, { works_id, page, first }).then(({ comments }) => comments),
  fetchReplies: ({ id, next_reply = 0 }) =>
    post({ url: API.works.commentReplies, data: { comment_id: id, from: next_reply } }),
  send: ({ pictures, ...comment }) =>
    post({
      url: API.worksCommentPost,
      data: { works_id, ...comment, imageFiles: pictures?.map(({ uri }) => uri) },
    }).then((answer) => answer.comment),
  remove: ({ id }) => post({ url: API.worksCommentDelete, data: { works_id, comment_id: id } }),
  like: ({ id }, hasLiked) => ask(API.works.commentLikes, { comment_id: id, type: hasLiked ? 'add' : 'remove' }),
  /** Updates the number of comments in all views of the work. */
  onChange: () => void Works.updateAndEmitWorks(works_id).catch(() => undefined),
});

/**
 * Loads the comments on a work. `first` is the id of a comment that is listed first, with its replies. While `isShown`
 * is false, the list is empty and nothing is requested.
 */
export function useWorksComments(worksId: number, isShown = true, first?: number) {
  const comments = useComments(commentsOn(worksId, first), isShown);
  const { loader } = comments;
  useAppEvent('works-comment', ({ message }) => {
    if (isShown && message?.works?.id === worksId) void loader.catchUp();
  });
  // Several pages of the same work can be open, for example its pictures above its details.
  useAppEvent('comment-written', (subject, list, written) => {
    if (!isShown || subject !== commentSubject(worksId) || list === loader) return;
    if (written && loader.list.page > 0) loader.edit((known) => addComment(known, written));
    else void loader.catchUp();
  });
  useReturn(() => EventEmitter.emit('text-returned', commentSubject(worksId)));
  return comments;
}
