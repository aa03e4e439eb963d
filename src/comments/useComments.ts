import { useState } from 'react';

import type { CommentRecord } from '@/api/comments';
import { useAppEvent } from '@/kit/useAppEvent';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { PictureReference } from '@/models/pickedPictures';
import { alerts } from '@/platform/alerts';
import { RefusedFile } from '@/platform/failures';
import { keyboard } from '@/platform/keyboard';
import { visibleText } from '@/services/characters';
import { Navigator } from '@/services/navigation/Navigator';
import { findUnanswered, NotRepeated, sendOnce } from '@/services/sendOnce';
import { Tools } from '@/services/Tools';
import type { ArrivedFiles } from '@/services/uploads';
import type { PagedLoader } from '@/widgets/PagedLoader';
import { usePagedList } from '@/widgets/usePagedList';

import type { CommentSource, NewComment } from './source';
import { addComment, addReplies, changeComment, removeReply } from './threads';

const LONGEST = 600;

/**
 * The uploaded pictures of a comment that couldn't be sent. A retry uses the same URLs, so that the service recognises
 * it as the same comment.
 */
const arrived: ArrivedFiles = new Map();

type Content = Pick<NewComment, 'content' | 'mentions' | 'pictures'>;

/**
 * Returns the id of the comment to which this text replied, if it was sent before without receiving a response. The
 * form may have been reset since. Returns 0 if the text isn't such a reply.
 */
async function findAnswered(subject: string, content: Content): Promise<number> {
  const words = JSON.stringify({ subject, ...content });
  const lost = await findUnanswered<{ reply_id: number }>(
    ({ reply_id, ...given }) => reply_id > 0 && JSON.stringify(given) === words,
  );
  return lost?.reply_id ?? 0;
}

const signIn = () => new Navigator().push('preLogin');

/**
 * Creates the functions that like, delete and expand the comments in a list. They stay the same while the list is
 * mounted, so that its rows don't re-render.
 */
function makeActions(source: CommentSource, loader: PagedLoader<CommentRecord>) {
  /** The ids of comments for which a like request is running. */
  const liking = new Set<number>();
  async function remove(comment: CommentRecord) {
    await source.remove(comment);
    loader.remove(comment.id);
    loader.edit((comments) => removeReply(comments, comment.id));
    source.onChange?.();
  }
  return {
    /** Likes a comment or removes the like. The change is shown immediately and reverted if the request fails. */
    async like(comment: CommentRecord) {
      const { id, hasLiked = false, likes = 0 } = comment;
      if (!User.isLogin) {
        signIn();
        return;
      }
      if (liking.has(id)) return;
      liking.add(id);
      const show = (fields: Partial<CommentRecord>) => loader.edit((comments) => changeComment(comments, id, fields));
      show({ hasLiked: !hasLiked, likes: likes + (hasLiked ? -1 : 1) });
      try {
        const answer = await source.like(comment, !hasLiked);
        show({ hasLiked: answer.hasLiked, likes: answer.likes });
      } catch {
        show({ hasLiked, likes });
      }
      liking.delete(id);
    },

    /** Loads further replies in a long thread. If the request fails, it has already shown the error. */
    async showReplies(comment: CommentRecord) {
      const more = await source.fetchReplies?.(comment).catch(() => undefined);
      if (more) loader.edit((comments) => addReplies(comments, comment.id, more));
    },

    open: source.open,

    mayRemove: ({ user }: CommentRecord, viewerId: number) =>
      viewerId > 0 && (viewerId === user?.user_id || viewerId === source.ownerId),

    askToRemove(comment: CommentRecord) {
      alerts.show('删除确认', source.question ?? '你确信要删除该评论吗？', [
        { text: '取消' },
        // The request has already shown the error. The list reloads, because the comment may have been deleted although
        // the response was lost.
        { text: '确定', onPress: () => void remove(comment).catch(loader.readAgain) },
      ]);
    },
  };
}

export type CommentActions = ReturnType<typeof makeActions> & { reply: (comment: CommentRecord) => void };

/** A comment that was sent successfully. */
export interface Sent {
  /** Resolves when the list contains the comment, or when reloading the list has failed. */
  shown: Promise<void>;
}

/**
 * Loads the comments on a subject, and sends new ones. `CommentList` shows the comments, and `CommentBar` has the input
 * field. The hook always uses the `source` of the first render, so another subject needs a new component. While
 * `isShown` is false, the list is empty and nothing is requested.
 */
export function useComments(given: CommentSource, isShown = true) {
  const [source] = useState(given);
  const { list, loader } = usePagedList(source.fetch, isShown ? '' : null);
  // Each tap on 回复 sets a new object, so that the input field also reacts to a second tap on the same comment.
  const [answered, setAnswered] = useState<CommentRecord>();
  const [isSendingPictures, setSendingPictures] = useState(false);
  const [actions] = useState<CommentActions>(() => ({
    ...makeActions(source, loader),
    reply: (comment) => (User.isLogin ? setAnswered({ ...comment }) : signIn()),
  }));
  useAppEvent('news-missed', () => isShown && void loader.catchUp());
  function readAgain() {
    if (!isShown) return;
    void loader.readAgain();
    source.onChange?.();
  }
  useAppEvent('user-blocked', readAgain);
  useAppEvent('user-unblocked', readAgain);

  async function send(content: Content): Promise<Sent> {
    const reply_id = answered?.id ?? (await findAnswered(source.subject, content));
    const comment = { reply_id, ...content };
    const written = await sendOnce({ subject: source.subject, ...comment }, (sendId) =>
      source.send({ ...comment, sendId }),
    ).catch((failure) => {
      // The user has decided not to repeat the request, and wants to see in the list whether the comment has arrived.
      if (failure instanceof NotRepeated) void loader.catchUp();
      throw failure;
    });
    let shown = Promise.resolve();
    // If the other comments haven't been loaded, the whole list is requested again. Otherwise the new comment would
    // look like the only one.
    if (!written || loader.list.page === 0) shown = loader.load();
    else loader.edit((comments) => addComment(comments, written));
    EventEmitter.emit('comment-written', source.subject, loader, written);
    // The user may have chosen to reply to another comment during the request.
    setAnswered((latest) => (latest === answered ? undefined : latest));
    source.onChange?.();
    return { shown };
  }

  /** Sends a text. Returns undefined if it wasn't sent, so that the input field gets the text back. */
  async function sendText(text: string, mentions: MentionRecord[] = []): Promise<Sent | undefined> {
    const content = visibleText(text);
    if (!User.isLogin) signIn();
    else if (!content) Tools.alert('请输入评论内容');
    else if (content.length > LONGEST) Tools.alert(`请不要超过${LONGEST}个字`);
    else {
      keyboard.dismiss();
      // If sending the comment fails, the request has already shown the error.
      return send({ content, mentions }).catch(() => undefined);
    }
    return undefined;
  }

  async function sendPictures(pictures: PictureReference[]): Promise<Sent | undefined> {
    if (pictures.length === 0 || !source.pictures) return undefined;
    if (!User.isLogin) {
      signIn();
      return undefined;
    }
    setSendingPictures(true);
    try {
      const files = { items: pictures, ...source.pictures, arrived };
      const addresses = await uploadMultiple(files).catch((failure) => {
        // If the service has rejected a file, the message says why, because a retry wouldn't help.
        Tools.toast(failure instanceof RefusedFile ? failure.message : '文件上传失败，请重试');
        return undefined;
      });
      if (!addresses) return undefined;
      const uploaded = pictures.map(({ width, height }, index) => ({ uri: addresses[index], width, height }));
      const sent = await send({ content: '', pictures: uploaded }).catch(() => undefined);
      if (sent) arrived.clear();
      return sent;
    } finally {
      setSendingPictures(false);
    }
  }

  return {
    source,
    list,
    loader,
    actions,
    /** The comment to which the user is replying. */
    answered,
    forgetAnswered: () => setAnswered(undefined),
    sendText,
    sendPictures,
    isSendingPictures,
  };
}

export type Comments = ReturnType<typeof useComments>;
