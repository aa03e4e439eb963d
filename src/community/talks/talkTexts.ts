/**
 * The texts that users write about a picture, and the comments on these texts. The app treats both as comments, but
 * they have different endpoints.
 */
import type { CommentRecord, PlainComment } from '@/api/comments';
import type { TalkWorks } from '@/api/talks';
import { commentOf, type CommentSource, writtenOf } from '@/comments/source';
import { changeComment } from '@/comments/threads';
import { useComments } from '@/comments/useComments';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';
import { pagesFor } from '@/widgets/pagedList';

const typeOf = (hasLiked: boolean) => (hasLiked ? 1 : 2);

const tellCounts = ({ id, is_like, likes, comments }: TalkWorks) =>
  EventEmitter.emit('vellumora-works-update', id, { hasLiked: is_like, likes, comments });

async function likeWorks(works_id: number, hasLiked: boolean) {
  const { likes } = (await ask(API.vellumora.worksLikes, { works_id, type: typeOf(hasLiked) })).result;
  EventEmitter.emit('vellumora-works-update', works_id, { hasLiked, likes });
  return { hasLiked, likes };
}

async function removeWorks(works_id: number) {
  await post({ url: API.vellumora.delWorks, data: { works_id } });
  EventEmitter.emit('vellumora-works-deleted', works_id);
}

const orders = { hot: 1, latest: 2 } as const;

const textsOn = (id: number, order: keyof typeof orders, navigator: Navigator): CommentSource => ({
  subject: `talk ${id}`,
  question: '你确信要删除该内容吗？',
  emptyText: '目前没有内容',
  fetch: (page) =>
    ask(API.vellumora.works, { id, type: orders[order], page }).then(({ result }) => result?.map(commentOf)),
  send: ({ content, sendId }) =>
    post({ url: API.vellumora.postWorks, data: { id, content, sendId } }).then(({ result }) => writtenOf(result)),
  remove: (text) => removeWorks(text.id),
  like: (text, hasLiked) => likeWorks(text.id, hasLiked),
  open: (text) => navigator.push('vellumoraComments', { worksId: text.root_id || text.id }),
});

/** Loads the texts about a picture. If a text changes on another screen, the list is updated. */
export function useTexts(talkId: number, order: keyof typeof orders, navigator: Navigator) {
  const texts = useComments(textsOn(talkId, order, navigator));
  useAppEvent('vellumora-works-update', (id, fields) => texts.loader.edit((list) => changeComment(list, id, fields)));
  useAppEvent('vellumora-works-deleted', (id) => texts.loader.remove(id));
  return texts;
}

/** Adds the `root_id` that the service leaves out. All comments on this page belong to the same text. */
const below =
  (root_id: number) =>
  (comment: PlainComment): CommentRecord => ({ ...commentOf(comment), root_id });

/**
 * A text with its comments as replies. If there are many comments, they are loaded in pages. `first` is the id of a
 * comment that is listed first.
 */
const commentsOn = (works_id: number, first?: number): CommentSource => {
  /** The number of comments that were deleted since the last page was loaded. */
  let gone = 0;
  /** Whether the text itself was deleted. Nothing more is requested then, while its page closes. */
  let isOver = false;
  /** `known` has the comments that have already been loaded. */
  async function fetchThread(page: number, known: CommentRecord[] = []) {
    const { result, noMoreData } = await post({ url: API.vellumora.comments, data: { works_id, page, first } });
    tellCounts(result);
    // By loading the comments, the user has read them, so the unread counts must be updated.
    EventEmitter.emit('on-system-notification');
    const replyList = (result.comment ?? []).map(below(works_id));
    // If the response doesn't say whether there are more pages, the app compares the number of loaded comments with the
    // total.
    const isEnd = noMoreData ?? new Set([...known, ...replyList].map(({ id }) => id)).size >= (result.comments ?? 0);
    return { text: commentOf(result), replyList, next_reply: isEnd ? undefined : page + 1 };
  }
  return {
    subject: `talk text ${works_id}`,
    async fetch(page) {
      if (page > 1 || isOver) return [];
      const { text, ...thread } = await fetchThread(page);
      return [{ ...text, ...thread }];
    },
    async fetchReplies({ next_reply = 1, replyList: known }) {
      const moved = gone;
      const pages = await Promise.all(pagesFor(next_reply, moved).map((page) => fetchThread(page, known)));
      gone -= moved;
      return { replyList: pages.flatMap(({ replyList }) => replyList), next_reply: pages.at(-1)!.next_reply };
    },
    send: ({ content, reply_id, sendId }) =>
      post({
        url: API.vellumora.postComment,
        data: { works_id, comment_id: reply_id && reply_id !== works_id ? reply_id : null, content, sendId },
      }).then(({ result }) => writtenOf(result, below(works_id))),
    async remove({ id }) {
      if (id === works_id) {
        await removeWorks(id);
        isOver = true;
        return;
      }
      await post({ url: API.vellumora.delComment, data: { comment_id: id } });
      gone++;
    },
    async like({ id }, hasLiked) {
      if (id === works_id) return likeWorks(id, hasLiked);
      const { result } = await ask(API.vellumora.commentLikes, { works_id, comment_id: id, type: typeOf(hasLiked) });
      return { hasLiked, likes: result.likes };
    },
    onChange() {
      if (isOver) return;
      ask(API.vellumora.comments, { works_id, page: 1 }).then(
        ({ result }) => tellCounts(result),
        () => undefined,
      );
    },
  };
};

export const useTextComments = (worksId: number, first?: number) => useComments(commentsOn(worksId, first));
