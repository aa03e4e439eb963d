import type { MoodRecord } from '@/api/moods';
import { commentOf, type CommentSource, writtenOf } from '@/comments/source';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';

import { changeMood } from './moods';

/**
 * The comments on a mood. The mood's author can delete all of them. `onChange` is called when a comment has been added
 * or deleted. `first` is the id of a comment whose thread is listed first.
 */
export const moodComments = ({ id, uid }: MoodRecord, onChange: () => void, first?: number): CommentSource => ({
  subject: `mood ${id}`,
  ownerId: uid,
  pictures: { scene: 'moodWallComment', oss: true },
  async fetch(page) {
    const { result } = await ask(API.moodWall.commentList, { id, page, first });
    // By loading the comments, the user has read them, so the unread counts must be updated.
    changeMood(id, { not_read_comments_count: 0 });
    EventEmitter.emit('on-system-notification');
    return result?.comment?.map(commentOf);
  },
  async send({ content, reply_id, pictures, sendId }) {
    const attachments = pictures?.map((picture) => ({ ...picture, type: 'image' as const }));
    const data = { m_id: id, content: content || 'attachments', comment_id: reply_id, attachments, sendId };
    const { result } = await post({ url: API.moodWall.postComment, data });
    Tools.UMeng.Event('MoodWallComment');
    return writtenOf(result);
  },
  remove: (comment) => post({ url: API.moodWall.deleteComment, data: { comment_id: comment.id } }),
  async like(comment, hasLiked) {
    const { result } = await ask(API.moodWall.commentLikes, {
      m_id: id,
      comment_id: comment.id,
      type: hasLiked ? 1 : 2,
    });
    return { hasLiked, likes: result.likes };
  },
  onChange,
});
