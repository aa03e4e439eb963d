import { useRef, useState } from 'react';

import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { PictureReference } from '@/models/pickedPictures';
import type { CommentRecord } from '@/api/comments';
import { Works } from '@/models/Works';
import { alerts } from '@/platform/alerts';
import { keyboard } from '@/platform/keyboard';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { sendOnce } from '@/services/sendOnce';
import { Tools } from '@/services/Tools';
import type { PagedLoader } from '@/widgets/PagedLoader';
import { usePagedList } from '@/widgets/usePagedList';

import { addComment, addReplies, changeComment, removeReply } from './threads';

const LONGEST = 600;

const signIn = () => new Navigator().push('preLogin');

/** The counts that all views of the work show. */
const updateWorks = (worksId: number) => void Works.updateAndEmitWorks(worksId).catch(() => undefined);

/** What people do with the comments that are there. The same functions as long as the list lives. */
function makeActions(worksId: number, loader: PagedLoader<CommentRecord>) {
  async function remove({ id }: CommentRecord) {
    await post({ url: API.worksCommentDelete, data: { works_id: worksId, comment_id: id } });
    loader.remove(id);
    loader.edit((comments) => removeReply(comments, id));
    updateWorks(worksId);
  }
  return {
    /** Shows before it is answered, and is taken back when it fails. */
    async like({ id, hasLiked = false, likes = 0 }: CommentRecord) {
      if (!User.isLogin) {
        signIn();
        return;
      }
      const show = (fields: Partial<CommentRecord>) => loader.edit((comments) => changeComment(comments, id, fields));
      show({ hasLiked: !hasLiked, likes: likes + (hasLiked ? -1 : 1) });
      try {
        const answer = await ask(API.works.commentLikes, { comment_id: id, type: hasLiked ? 'remove' : 'add' });
        show({ hasLiked: answer.hasLiked, likes: answer.likes });
      } catch {
        show({ hasLiked, likes });
      }
    },

    /** More of a long thread. A failure has been told by the request. */
    async showReplies({ id, next_reply: from = 0 }: CommentRecord) {
      const more = await post({ url: API.works.commentReplies, data: { comment_id: id, from } }).catch(() => undefined);
      if (more) loader.edit((comments) => addReplies(comments, id, more));
    },

    askToRemove(comment: CommentRecord) {
      alerts.show('删除确认', '你确信要删除该评论吗？', [
        { text: '取消' },
        // A failure has been told by the request.
        { text: '确定', onPress: () => void remove(comment).catch(() => undefined) },
      ]);
    },
  };
}

export type CommentActions = ReturnType<typeof makeActions> & { reply: (comment: CommentRecord) => void };

/**
 * The comments of one work, and what is being written. `CommentList` shows them, `CommentBar` takes new ones.
 * While `isShown` is false nothing is asked for, and nothing kept.
 */
export function useComments(worksId: number, isShown = true) {
  const { list, loader } = usePagedList(
    (page) => ask(API.worksComment, { works_id: worksId, page }).then(({ comments }) => comments),
    isShown ? '' : null,
  );
  // A new record with each tap on "回复", also on the same comment.
  const [answered, setAnswered] = useState<{ comment: CommentRecord }>();
  const [isSendingPictures, setSendingPictures] = useState(false);
  const isSending = useRef(false);
  const [actions] = useState<CommentActions>(() => ({
    ...makeActions(worksId, loader),
    reply: (comment) => (User.isLogin ? setAnswered({ comment }) : signIn()),
  }));

  useAppEvent('works-comment', ({ message }) => {
    if (isShown && message?.works?.id === worksId) void loader.catchUp();
  });
  useAppEvent('news-missed', () => isShown && void loader.catchUp());

  async function send(comment: { content: string; mentions?: MentionRecord[]; imageFiles?: string[] }) {
    const reply_id = answered?.comment.id ?? 0;
    const data = { works_id: worksId, reply_id, ...comment };
    const { comment: written } = await sendOnce(data, (sendId) =>
      post({ url: API.worksCommentPost, data: { ...data, sendId } }),
    );
    // Alone, it would look like the only one while the others couldn't be loaded.
    if (loader.list.page === 0) void loader.load();
    else loader.edit((comments) => addComment(comments, written));
    setAnswered(undefined);
    updateWorks(worksId);
    return written;
  }

  /** Answers the new comment; without one, the text is still to be sent. */
  async function sendText(text: string, mentions: MentionRecord[] = []): Promise<CommentRecord | undefined> {
    const content = text.trim();
    if (isSending.current) return undefined;
    if (!User.isLogin) signIn();
    else if (!content) Tools.alert('请输入评论内容');
    else if (content.length > LONGEST) Tools.alert(`请不要超过${LONGEST}个字`);
    else {
      keyboard.dismiss();
      isSending.current = true;
      // A failure has been told by the request.
      const written = await send({ content, mentions }).catch(() => undefined);
      isSending.current = false;
      return written;
    }
    return undefined;
  }

  async function sendPictures(pictures: PictureReference[]): Promise<CommentRecord | undefined> {
    if (pictures.length === 0) return undefined;
    if (!User.isLogin) {
      signIn();
      return undefined;
    }
    setSendingPictures(true);
    try {
      const imageFiles = await uploadMultiple({ items: pictures, oss: false, scene: 'comment' }).catch(() => undefined);
      if (imageFiles) return await send({ content: '', imageFiles }).catch(() => undefined);
      Tools.toast('文件上传失败，请重试');
      return undefined;
    } finally {
      setSendingPictures(false);
    }
  }

  return {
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
