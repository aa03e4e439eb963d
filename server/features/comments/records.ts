/** Prepares comments for the app: each top-level comment contains its thread of replies. */
import type { CommentRecord, Remark } from '@/api/comments';

import type { Viewer } from '../../contracts';
import { smallerCopy } from '../../copies';
import { sql } from '../../database';
import { pageSize } from '../../input';
import { hasBlocked, listPeople, notBlocked } from '../users/records';

interface CommentRow {
  id: number;
  worksId: number;
  userId: number;
  content: string;
  /**
   * `replyId` is the comment that this one replies to, `rootId` the first comment of the thread. Both are 0 for a
   * comment on the work itself.
   */
  replyId: number;
  rootId: number;
  replyUserId: number | null;
  attachments: string;
  createdAt: number;
  likes: number;
  hasLiked: number;
}

const columns = `c.*, answered.userId AS replyUserId,
  (SELECT COUNT(*) FROM commentLikes WHERE commentId = c.id) AS likes,
  EXISTS (SELECT 1 FROM commentLikes WHERE commentId = c.id AND userId = @viewer) AS hasLiked`;
const answered = 'LEFT JOIN comments AS answered ON answered.id = c.replyId';

export interface Attachment {
  type: 'image';
  path: string;
  width: number;
  height: number;
}

/** Converts the stored pictures of a comment to URLs. */
export const showPictures = (viewer: Viewer, attachments: string) =>
  (JSON.parse(attachments) as Attachment[]).map(({ path, ...rest }) => ({
    ...rest,
    uri: smallerCopy(viewer.address(path), 600),
    uri_large: viewer.address(path),
  }));

function showComments(viewer: Viewer, rows: CommentRow[]): CommentRecord[] {
  const userIds = new Set(rows.flatMap((row) => (row.replyUserId ? [row.userId, row.replyUserId] : [row.userId])));
  // Only include the fields of a comment's author that the app shows.
  const people = new Map(
    listPeople(viewer, [...userIds]).map(({ user_id, username, avatar, isV }) => [
      user_id,
      { user_id, username, avatar, isV },
    ]),
  );
  return rows.map((row) => ({
    id: row.id,
    works_id: row.worksId,
    user: people.get(row.userId)!,
    content: row.content,
    reply_id: row.replyId,
    root_id: row.rootId,
    attachments: showPictures(viewer, row.attachments),
    create_at: row.createdAt,
    likes: row.likes,
    hasLiked: row.hasLiked === 1,
    ...(row.replyUserId && { reply: { id: row.replyId, user: people.get(row.replyUserId) } }),
  }));
}

/**
 * Returns SQL that counts the comments on the work `w` that the viewer can't see: those by blocked users, and replies in
 * threads that blocked users started.
 */
export const unseenComments = (viewer: Viewer): string =>
  hasBlocked(viewer)
    ? `(SELECT TOTAL(1 + (SELECT COUNT(*) FROM comments WHERE rootId = c.id AND ${notBlocked('userId')}))
        FROM comments AS c INDEXED BY commentsByAge WHERE c.worksId = w.id AND NOT ${notBlocked('c.userId')})`
    : '0';

/**
 * Returns the latest comments of each work, oldest first, with only the fields that the cards in a feed show. A card
 * has space for two.
 */
export function latestComments(viewer: Viewer, worksIds: number[], most = 2): Map<number, Remark[]> {
  const starter = 'ifnull((SELECT userId FROM comments AS root WHERE root.id = comments.rootId), 0)';
  const seen = hasBlocked(viewer) ? `AND ${notBlocked('userId')} AND ${notBlocked(starter)}` : '';
  const rows = sql<{ worksId: number; id: number; content: string; username: string; answeredName: string | null }>(
    viewer.service.db,
    `SELECT c.worksId, c.id, c.content, users.username, others.username AS answeredName FROM json_each(@wanted) AS list
     CROSS JOIN comments AS c ON c.id IN (SELECT id FROM comments WHERE worksId = list.value ${seen} ORDER BY id DESC LIMIT @most)
     JOIN users ON users.id = c.userId
     ${answered} LEFT JOIN users AS others ON others.id = answered.userId ORDER BY c.id`,
  ).all({ wanted: JSON.stringify(worksIds), viewer: viewer.userId, most });
  const latest = new Map(worksIds.map((id): [number, Remark[]] => [id, []]));
  for (const { worksId, id, content, username, answeredName } of rows) {
    latest
      .get(worksId)!
      .push({ id, content, user: { username }, ...(answeredName && { reply: { user: { username: answeredName } } }) });
  }
  return latest;
}

const withThreads = (viewer: Viewer, roots: CommentRecord[]): CommentRecord[] => {
  const threads = readThreads(
    viewer,
    roots.map(({ id }) => id),
  );
  return roots.map((comment) => ({ ...comment, ...threads.get(comment.id)! }));
};

/**
 * Returns the thread that contains this comment. The comment itself is always included, even if it is beyond the first
 * page of replies.
 */
export function findThread(viewer: Viewer, worksId: number, id: number): CommentRecord | undefined {
  const find = (wanted: number) =>
    showComments(
      viewer,
      sql<CommentRow>(
        viewer.service.db,
        `SELECT ${columns} FROM comments AS c ${answered} WHERE c.id = @wanted AND c.worksId = @worksId AND ${notBlocked('c.userId')}`,
      ).all({ wanted, worksId, viewer: viewer.userId }),
    );
  const [comment] = id > 0 ? find(id) : [];
  if (!comment?.root_id) return comment && withThreads(viewer, [comment])[0];
  const [root] = withThreads(viewer, find(comment.root_id));
  if (!root || root.replyList!.some((reply) => reply.id === id)) return root;
  return { ...root, replyList: [...root.replyList!, comment] };
}

/** Returns a page of top-level comments on a work, newest first, each with the first replies of its thread. */
export function listComments(viewer: Viewer, worksId: number, { limit, offset }: { limit: number; offset: number }) {
  const first = sql<CommentRow>(
    viewer.service.db,
    `SELECT ${columns} FROM comments AS c ${answered}
     WHERE c.worksId = @worksId AND c.rootId = 0 AND ${notBlocked('c.userId')} ORDER BY c.id DESC LIMIT @limit OFFSET @offset`,
  ).all({ worksId, limit, offset, viewer: viewer.userId });
  return withThreads(viewer, showComments(viewer, first));
}

interface Thread {
  replyList: CommentRecord[];
  /** The id of the first reply on the next page. */
  next_reply?: number;
}

/** Returns one page of replies for each of these comments, oldest first, starting with reply id `from`. */
export function readThreads(viewer: Viewer, roots: number[], from = 0): Map<number, Thread> {
  const rows = sql<CommentRow>(
    viewer.service.db,
    `SELECT ${columns} FROM json_each(@roots) AS list CROSS JOIN comments AS c ON c.id IN (
       SELECT id FROM comments WHERE rootId = list.value AND id >= @from AND ${notBlocked('userId')} ORDER BY id LIMIT @limit)
     ${answered} ORDER BY c.id`,
  ).all({ roots: JSON.stringify(roots), from, limit: pageSize + 1, viewer: viewer.userId });
  const replies = showComments(viewer, rows);
  return new Map(
    roots.map((root) => {
      const thread = replies.filter(({ root_id }) => root_id === root);
      const next = thread.at(pageSize);
      return [root, { replyList: thread.slice(0, pageSize), ...(next && { next_reply: next.id }) }];
    }),
  );
}

export const showComment = (viewer: Viewer, id: number): CommentRecord | undefined =>
  showComments(
    viewer,
    sql<CommentRow>(viewer.service.db, `SELECT ${columns} FROM comments AS c ${answered} WHERE c.id = @id`).all({
      id,
      viewer: viewer.userId,
    }),
  )[0];
