/** Comments on moods. The author of an anonymous mood also stays anonymous in its comments. */
import type { MoodCommentRecord } from '@/api/moods';

import { type Call, Refusal, type RequestData, type Viewer } from '../../contracts';
import { sql } from '../../database';
import { keepFilesFor } from '../../files';
import { text, whole } from '../../input';
import { longestComment, readPictures } from '../comments';
import { type Attachment, showPictures } from '../comments/records';
import { markMoodRead } from '../notices/records';
import { notBlocked } from '../users/records';
import { findMood, type MoodRow, nobody } from './records';

interface CommentRow {
  id: number;
  moodId: number;
  userId: number;
  content: string;
  replyId: number;
  rootId: number;
  attachments: string;
  createdAt: number;
}

/**
 * The app sends this word as the content of comments that consist only of pictures, and hides it when it shows them.
 */
const picturesOnly = 'attachments';

const mostReplies = 500;

/** SQL condition for the first comment of the thread that contains the comment `wanted`. */
const threadOf =
  'c.moodId = @moodId AND c.rootId = 0 AND c.id = (SELECT iif(rootId = 0, id, rootId) FROM moodComments WHERE id = @wanted)';

/** Returns the comments that match the SQL condition `which`, without their replies. */
function select(viewer: Viewer, mood: MoodRow, which: string, values: object): MoodCommentRecord[] {
  const rows = sql<
    CommentRow & {
      username: string;
      avatar: string;
      likes: number;
      isLiked: number;
      answeredId: number | null;
      answeredName: string;
    }
  >(
    viewer.service.db,
    `SELECT c.*, users.username, users.avatar, answered.userId AS answeredId, other.username AS answeredName,
       (SELECT COUNT(*) FROM moodCommentLikes WHERE commentId = c.id) AS likes,
       EXISTS (SELECT 1 FROM moodCommentLikes WHERE commentId = c.id AND userId = @viewer) AS isLiked
     FROM moodComments AS c JOIN users ON users.id = c.userId
       LEFT JOIN moodComments AS answered ON answered.id = c.replyId LEFT JOIN users AS other ON other.id = answered.userId
     WHERE (c.userId = @hidden OR ${notBlocked('c.userId')}) AND ${which}`,
  ).all({ ...values, viewer: viewer.userId, hidden: hiddenPerson(mood) });
  const isHidden = (userId: number) => userId === hiddenPerson(mood);
  const idOf = (userId: number) => (isHidden(userId) && userId !== viewer.userId ? 0 : userId);
  return rows.map((row) => {
    const pictures = showPictures(viewer, row.attachments);
    return {
      id: row.id,
      user_id: idOf(row.userId),
      uid: idOf(row.userId),
      user_name: isHidden(row.userId) ? nobody.username : row.username,
      avatar: isHidden(row.userId) ? nobody.avatar : row.avatar && viewer.address(row.avatar),
      content: row.content || picturesOnly,
      create_at: row.createdAt,
      likes: row.likes,
      is_like: row.isLiked === 1,
      root_id: row.rootId,
      ...(pictures.length > 0 && { attachments: pictures }),
      ...(row.answeredId && {
        comment_user: {
          user_id: idOf(row.answeredId),
          user_name: isHidden(row.answeredId) ? nobody.username : row.answeredName,
        },
      }),
    };
  });
}

/** Returns the id of the author whose name must stay hidden; 0 if the mood isn't anonymous. */
const hiddenPerson = ({ isAnonymous, userId }: MoodRow) => (isAnonymous ? userId : 0);

/**
 * Returns a page of comments, newest first, each with its replies. The first page begins with the thread that contains
 * the comment `wanted`. Also marks the viewer's notices about these comments as read.
 */
export function listComments(
  call: Call,
  { id, first: wanted }: RequestData,
  { limit, offset }: { limit: number; offset: number },
) {
  const mood = findMood(call, id);
  const { db } = call.service;
  const newest = select(
    call,
    mood,
    'c.moodId = @moodId AND c.rootId = 0 ORDER BY c.id DESC LIMIT @limit OFFSET @offset',
    {
      moodId: mood.id,
      limit,
      offset,
    },
  );
  const asked = offset === 0 ? select(call, mood, threadOf, { moodId: mood.id, wanted: whole(wanted) }) : [];
  const first = [...asked, ...newest.filter((comment) => comment.id !== asked[0]?.id)];
  const roots = JSON.stringify(first.map((comment) => comment.id));
  const replies = select(
    call,
    mood,
    'c.rootId > 0 AND c.rootId IN (SELECT value FROM json_each(@roots)) ORDER BY c.id LIMIT @mostReplies',
    {
      roots,
      mostReplies,
    },
  );
  markMoodRead(call.service, call.userId, mood.id);
  if (mood.userId === call.userId) {
    sql(db, 'UPDATE moodComments SET isRead = 1 WHERE authorId = ? AND moodId = ? AND isRead = 0').run(
      call.userId,
      mood.id,
    );
  }
  return first.map((comment) => ({ ...comment, replies: replies.filter(({ root_id }) => root_id === comment.id) }));
}

function findComment(call: Call, id: unknown): CommentRow {
  const comment = sql<CommentRow>(call.service.db, 'SELECT * FROM moodComments WHERE id = ?').get(whole(id));
  if (!comment) throw new Refusal('该评论已被删除');
  return comment;
}

/** Reads the uploaded pictures that a new comment refers to. */
export const readAttachments = (call: Call, { attachments }: RequestData) =>
  readPictures(call, Array.isArray(attachments) ? attachments.map((file) => file?.uri) : []);

export function postComment(call: Call, data: RequestData, pictures: Attachment[]): MoodCommentRecord {
  const userId = call.requireUser();
  const { db, now, notify } = call.service;
  const mood = findMood(call, data.m_id);
  const show = (id: number) => ({ replies: [], ...select(call, mood, 'c.id = @id', { id })[0] });
  const sendId = text(data.sendId) || null;
  const known = sql<{ id: number }>(db, 'SELECT id FROM moodComments WHERE userId = ? AND moodId = ? AND sendId = ?');
  const earlier = known.get(userId, mood.id, sendId);
  if (earlier) return show(earlier.id);

  const isPicture = Array.isArray(data.attachments) && text(data.content) === picturesOnly;
  const content = isPicture ? '' : text(data.content);
  if (!content && pictures.length === 0) throw new Refusal('请输入评论内容');
  if (content.length > longestComment) throw new Refusal(`请不要超过${longestComment}个字`);
  const answered = whole(data.comment_id) > 0 ? findComment(call, data.comment_id) : undefined;
  if (answered && answered.moodId !== mood.id) throw new Refusal('该评论已被删除');

  const { lastInsertRowid } = sql(
    db,
    `INSERT INTO moodComments (moodId, userId, authorId, content, replyId, rootId, attachments, isRead, sendId, createdAt)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
  ).run(
    mood.id,
    userId,
    mood.userId,
    content,
    answered?.id ?? 0,
    answered ? answered.rootId || answered.id : 0,
    JSON.stringify(pictures),
    userId === mood.userId ? 1 : 0,
    sendId,
    now(),
  );
  const id = Number(lastInsertRowid);
  keepFilesFor(
    db,
    { table: 'moodComments', id, userId },
    pictures.map(({ path }) => path),
  );

  const from = userId === hiddenPerson(mood) ? 0 : userId;
  for (const reader of new Set([mood.userId, answered?.userId ?? userId])) {
    if (reader === userId) continue;
    // If the reader isn't the author of the mood, the notice says that somebody has replied to the reader's comment.
    const answer = reader === mood.userId ? undefined : { subject: '回复了你的评论', moodComment: { id } };
    const message = { type: 'mood-wall-comment', ...answer, text: content || '[图片]', mood: { id: mood.id } };
    notify(reader, { eventType: 'mood-wall-comment', message, from });
  }
  return show(id);
}

export function deleteComment(call: Call, id: unknown): void {
  const userId = call.requireUser();
  const comment = findComment(call, id);
  if (comment.userId !== userId && findMood(call, comment.moodId).userId !== userId)
    throw new Refusal('只能删除自己的评论');
  sql(call.service.db, 'DELETE FROM moodComments WHERE id = ?').run(comment.id);
}

export function likeComment(call: Call, id: unknown, isLiked: boolean): number {
  const userId = call.requireUser();
  const { db } = call.service;
  const comment = findComment(call, id);
  const change = isLiked
    ? 'INSERT OR IGNORE INTO moodCommentLikes (commentId, userId) VALUES (?, ?)'
    : 'DELETE FROM moodCommentLikes WHERE commentId = ? AND userId = ?';
  sql(db, change).run(comment.id, userId);
  return sql<{ likes: number }>(db, 'SELECT COUNT(*) AS likes FROM moodCommentLikes WHERE commentId = ?').get(
    comment.id,
  )!.likes;
}
