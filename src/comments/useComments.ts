import { useRef, useState } from 'react';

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

/** Pictures that are on the server, of a comment that isn't: the next try is to be the same comment. */
const arrived: ArrivedFiles = new Map();

type Content = Pick<NewComment, 'content' | 'mentions' | 'pictures'>;

/** Words that may have arrived belong to whom they answered, though the form has forgotten it. 0: nobody. */
async function findAnswered(subject: string, content: Content): Promise<number> {
  const words = JSON.stringify({ subject, ...content });
  const lost = await findUnanswered<{ reply_id: number }>(
    ({ reply_id, ...given }) => reply_id > 0 && JSON.stringify(given) === words,
  );
  return lost?.reply_id ?? 0;
}

const signIn = () => new Navigator().push('preLogin');

/** What people do with the comments that are there. The same functions as long as the list lives. */
function makeActions(source: CommentSource, loader: PagedLoader<CommentRecord>) {
  /** Comments whose like is on its way. */
  const liking = new Set<number>();
  async function remove(comment: CommentRecord) {
    await source.remove(comment);
    loader.remove(comment.id);
    loader.edit((comments) => removeReply(comments, comment.id));
    source.onChange?.();
  }
  return {
    /** Shows before it is answered, and is taken back when it fails. */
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

    /** More of a long thread. A failure has been told by the request. */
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
        // A failure has been told by the request. It may have gone all the same.
        { text: '确定', onPress: () => void remove(comment).catch(loader.readAgain) },
      ]);
    },
  };
}

export type CommentActions = ReturnType<typeof makeActions> & { reply: (comment: CommentRecord) => void };

/** A comment that has gone out. */
export interface Sent {
  isReply: boolean;
  /** Settles when the list has it, or couldn't be read anew. */
  shown: Promise<void>;
}

/**
 * The comments on one thing, and what is being written. `CommentList` shows them, `CommentBar` takes new ones.
 * Something else needs a hook of its own: `source` is that of the first drawing. While `isShown` is false nothing
 * is asked for, and nothing kept.
 */
export function useComments(given: CommentSource, isShown = true) {
  const [source] = useState(given);
  const { list, loader } = usePagedList(source.fetch, isShown ? '' : null);
  // A new record with each tap on "回复", also on the same comment.
  const [answered, setAnswered] = useState<CommentRecord>();
  const [isSendingPictures, setSendingPictures] = useState(false);
  const isSending = useRef(false);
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
      // Who wants to see first whether it is there looks here.
      if (failure instanceof NotRepeated) void loader.catchUp();
      throw failure;
    });
    let shown = Promise.resolve();
    // Alone, it would look like the only one while the others couldn't be loaded.
    if (!written || loader.list.page === 0) shown = loader.load();
    else loader.edit((comments) => addComment(comments, written));
    setAnswered(undefined);
    source.onChange?.();
    return { isReply: reply_id > 0, shown };
  }

  /** Undefined: the text is still to be sent. */
  async function sendText(text: string, mentions: MentionRecord[] = []): Promise<Sent | undefined> {
    const content = visibleText(text);
    if (isSending.current) return undefined;
    if (!User.isLogin) signIn();
    else if (!content) Tools.alert('请输入评论内容');
    else if (content.length > LONGEST) Tools.alert(`请不要超过${LONGEST}个字`);
    else {
      keyboard.dismiss();
      isSending.current = true;
      // A failure has been told by the request.
      const sent = await send({ content, mentions }).catch(() => undefined);
      isSending.current = false;
      return sent;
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
        // Another try wouldn't help with a file that was refused.
        Tools.toast(failure instanceof RefusedFile ? failure.message : '文件上传失败，请重试');
        return undefined;
      });
      if (!addresses) return undefined;
      const uploaded = pictures.map(({ width, height }, place) => ({ uri: addresses[place], width, height }));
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
    /** The comment that the next one answers. */
    answered,
    forgetAnswered: () => setAnswered(undefined),
    sendText,
    sendPictures,
    isSendingPictures,
  };
}

export type Comments = ReturnType<typeof useComments>;
