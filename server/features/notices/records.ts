/** Stored notices, which users find in the messages tab until they delete them. */
import type { LiveNotice, NoticeGroup, NoticeType, StoredNotice, UnreadNotices } from '@/api/notices';

import type { Notice, Service, Viewer } from '../../contracts';
import { sql } from '../../database';
import { findMoodComments } from '../moods/records';
import { findTalkComments } from '../talks/records';
import { hasBlocked, notBlocked, peopleById } from '../users/records';
import { showWorks } from '../works/records';

export const noticeTables = `
  CREATE TABLE notices (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    type TEXT NOT NULL,
    relateType TEXT NOT NULL DEFAULT '',
    -- The user who caused the notice; NULL if it comes from the app itself.
    fromId INTEGER REFERENCES users (id) ON DELETE CASCADE,
    worksId INTEGER REFERENCES works (id) ON DELETE CASCADE,
    commentId INTEGER REFERENCES comments (id) ON DELETE CASCADE,
    subject TEXT,
    content TEXT,
    url TEXT,
    createdAt INTEGER NOT NULL,
    isRead INTEGER NOT NULL DEFAULT 0
  );
  CREATE INDEX noticesByKind ON notices (userId, type, relateType, id);
  CREATE INDEX noticesUnread ON notices (userId, type, relateType) WHERE isRead = 0;
  CREATE INDEX noticesBySender ON notices (fromId) WHERE fromId IS NOT NULL;
  CREATE INDEX noticesByWorks ON notices (worksId) WHERE worksId IS NOT NULL;
  CREATE INDEX noticesByComment ON notices (commentId) WHERE commentId IS NOT NULL;`;

const unreadOf = (record: 'works' | 'comment') => `message ->> '$.${record}.id'`;

/** Deletes notices when the work, comment or user that they are about is deleted, or when the work becomes private. */
export const endOfNotices = `
  CREATE INDEX unreadByWorks ON unreadNotices (${unreadOf('works')});
  CREATE INDEX unreadByComment ON unreadNotices (${unreadOf('comment')});
  CREATE INDEX unreadBySender ON unreadNotices (fromId);
  CREATE TRIGGER worksNoticesHidden AFTER UPDATE OF isPublic ON works WHEN new.isPublic = 0 BEGIN
    DELETE FROM notices WHERE worksId = new.id AND userId <> new.userId;
    DELETE FROM unreadNotices WHERE ${unreadOf('works')} = new.id AND userId <> new.userId;
  END;
  CREATE TRIGGER worksNoticesRemoved AFTER DELETE ON works
    BEGIN DELETE FROM unreadNotices WHERE ${unreadOf('works')} = old.id; END;
  CREATE TRIGGER commentNoticesRemoved AFTER DELETE ON comments
    BEGIN DELETE FROM unreadNotices WHERE ${unreadOf('comment')} = old.id; END;
  CREATE TRIGGER userNoticesRemoved AFTER DELETE ON users
    BEGIN DELETE FROM unreadNotices WHERE userId = old.id OR fromId = old.id; END;

  DELETE FROM notices WHERE worksId IN (SELECT id FROM works WHERE isPublic = 0 AND works.userId <> notices.userId);
  DELETE FROM unreadNotices WHERE userId NOT IN (SELECT id FROM users) OR fromId > 0 AND fromId NOT IN (SELECT id FROM users)
    OR ${unreadOf('works')} NOT IN (SELECT id FROM works WHERE isPublic = 1 OR works.userId = unreadNotices.userId)
    OR ${unreadOf('comment')} NOT IN (SELECT id FROM comments);`;

/**
 * Migration: the same triggers, but fast. The unary plus removes the column affinity of the ids; without it SQLite
 * can't use the indexes on JSON values, and scanned all unread notices for each comment of a deleted work.
 */
export const quickEndOfNotices = `
  DROP TRIGGER worksNoticesHidden;
  DROP TRIGGER worksNoticesRemoved;
  DROP TRIGGER commentNoticesRemoved;
  CREATE TRIGGER worksNoticesHidden AFTER UPDATE OF isPublic ON works WHEN new.isPublic = 0 BEGIN
    DELETE FROM notices WHERE worksId = new.id AND userId <> new.userId;
    DELETE FROM unreadNotices WHERE ${unreadOf('works')} = +new.id AND userId <> new.userId;
  END;
  CREATE TRIGGER worksNoticesRemoved AFTER DELETE ON works
    BEGIN DELETE FROM unreadNotices WHERE ${unreadOf('works')} = +old.id; END;
  CREATE TRIGGER commentNoticesRemoved AFTER DELETE ON comments
    BEGIN DELETE FROM unreadNotices WHERE ${unreadOf('comment')} = +old.id; END;`;

/** Migration: adds notices about replies to comments in 一图一句. */
export const talkNotices = `
  ALTER TABLE notices ADD COLUMN talkCommentId INTEGER REFERENCES talkTexts (id) ON DELETE CASCADE;
  CREATE INDEX noticesByTalkComment ON notices (talkCommentId) WHERE talkCommentId IS NOT NULL;`;

/**
 * Migration: adds notices about replies to a comment on somebody else's mood. Comments on their own moods are shown to
 * users on the mood wall.
 */
export const moodNotices = `
  ALTER TABLE notices ADD COLUMN moodCommentId INTEGER REFERENCES moodComments (id) ON DELETE CASCADE;
  CREATE INDEX noticesByMoodComment ON notices (moodCommentId) WHERE moodCommentId IS NOT NULL;`;

interface NoticeRow {
  id: number;
  type: Exclude<NoticeType, 'followed'>;
  relateType: string;
  fromId: number | null;
  worksId: number | null;
  commentId: number | null;
  talkCommentId: number | null;
  moodCommentId: number | null;
  subject: string | null;
  content: string | null;
  url: string | null;
  createdAt: number;
  isRead: number;
}

/** The SQL condition for each kind of notice. New followers ("followed") are also included in "system". */
const kinds: Record<NoticeType, string> = {
  'works-comment': "type = 'works-comment'",
  'works-like': "type = 'works-like'",
  mention: "type = 'mention'",
  system: "type = 'system'",
  followed: "type = 'system' AND relateType = 'followed'",
};

export const isKind = (kind: unknown): kind is NoticeType => Object.hasOwn(kinds, String(kind));

type Kept = Pick<NoticeRow, 'type'> & Partial<Pick<NoticeRow, 'relateType'>>;

/**
 * The live notices that are also stored: `type` is the list in which a notice appears, `relateType` determines how the
 * app's `MessageItem` renders it.
 */
const kept: Partial<Record<Notice['eventType'], (message: LiveNotice) => Kept | undefined>> = {
  'works-like': () => ({ type: 'works-like' }),
  'works-comment': () => ({ type: 'works-comment' }),
  'talk-comment': () => ({ type: 'works-comment' }),
  // Comments on a user's own moods are shown on the mood wall instead.
  'mood-wall-comment': ({ moodComment }) => moodComment && { type: 'works-comment' },
  mention: ({ comment }) => ({ type: 'mention', relateType: comment && 'works-comment' }),
  'user-follows': () => ({ type: 'system', relateType: 'followed' }),
  // Notices about tips are rendered from their own subject and content.
  'works-tip': () => ({ type: 'system', relateType: 'event-html' }),
};

/**
 * Stores a notice if its event type is in `kept`. Repeated likes of the same work, or repeated follows, by the same
 * user replace the previous notice.
 */
export function keepNotice({ db, now }: Service, userId: number, { eventType, message, from }: Notice): void {
  const { type, relateType = '' } = kept[eventType]?.(message) ?? {};
  if (!type) return;
  const commentId = message.comment?.id ?? null;
  const worksId = message.works?.id ?? null;
  const talkCommentId = message.talkComment?.id ?? null;
  const moodCommentId = message.moodComment?.id ?? null;
  const isEvent = relateType.startsWith('event-');
  const { subject = null, content = null } = isEvent ? message : {};
  if (!commentId && !talkCommentId && !moodCommentId && !isEvent) {
    sql(db, `DELETE FROM notices WHERE userId = ? AND type = ? AND relateType = ? AND fromId = ? AND worksId IS ?`).run(
      userId,
      type,
      relateType,
      from,
      worksId,
    );
  }
  sql(
    db,
    `INSERT INTO notices (userId, type, relateType, fromId, worksId, commentId, talkCommentId, moodCommentId, subject, content, createdAt)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
  ).run(
    userId,
    type,
    relateType,
    from || null,
    worksId,
    commentId,
    talkCommentId,
    moodCommentId,
    subject,
    content,
    now(),
  );
}

/** SQL condition that excludes notices caused by blocked users, except for tips. */
const heard = `(fromId IS NULL OR relateType = 'event-html' OR ${notBlocked('fromId')})`;

export function listNotices(viewer: Viewer, kind: NoticeType, { limit, offset }: { limit: number; offset: number }) {
  const { db } = viewer.service;
  const rows = sql<NoticeRow>(
    db,
    `SELECT * FROM notices WHERE userId = @viewer AND ${kinds[kind]} AND ${heard} ORDER BY id DESC LIMIT @limit OFFSET @offset`,
  ).all({ viewer: viewer.userId, limit, offset });
  const works = new Map(showWorks(viewer, idsOf(rows, 'worksId')).map((each) => [each.id, each]));
  const people = peopleById(viewer, idsOf(rows, 'fromId'));
  const comments = new Map(
    sql<{ id: number; content: string }>(
      db,
      'SELECT id, content FROM comments WHERE id IN (SELECT value FROM json_each(?))',
    )
      .all(JSON.stringify(idsOf(rows, 'commentId')))
      .map((each) => [each.id, each]),
  );
  const talkComments = findTalkComments(viewer, idsOf(rows, 'talkCommentId'));
  const moodComments = findMoodComments(viewer, idsOf(rows, 'moodCommentId'));
  return rows.map((row): StoredNotice => {
    const about = row.type === 'system' ? undefined : works.get(row.worksId!);
    const forwarded = about?.forwardWorks;
    return {
      id: row.id,
      type: row.type,
      relate_type: row.relateType,
      create_at: row.createdAt,
      status: row.isRead ? 'read' : 'new',
      from_user: people.get(row.fromId!),
      subject: row.subject ?? undefined,
      content: row.content?.replaceAll('src="/', `src="${viewer.address('/')}`),
      url: row.url ? viewer.address(row.url) : undefined,
      works_id: row.worksId ?? undefined,
      works: about,
      forwardWorks: forwarded === 'deleted' ? undefined : forwarded,
      comment: comments.get(row.commentId!),
      ...talkComments.get(row.talkCommentId!),
      ...moodComments.get(row.moodCommentId!),
    };
  });
}

const idsOf = (rows: NoticeRow[], column: 'worksId' | 'fromId' | 'commentId' | 'talkCommentId' | 'moodCommentId') => [
  ...new Set(rows.map((row) => row[column]).filter((id) => id !== null)),
];

/** Returns the latest notice of each kind; kinds without notices are omitted. */
export function groupNotices(viewer: Viewer): NoticeGroup[] {
  const groups = (['system', 'works-like', 'works-comment', 'mention'] as const).flatMap((kind) =>
    listNotices(viewer, kind, { limit: 1, offset: 0 }),
  );
  return groups.map(({ type, relate_type, subject, from_user, create_at }) => ({
    type,
    relate_type,
    subject,
    from_user,
    lastMessageAt: create_at,
  }));
}

export function countUnread(viewer: Viewer): UnreadNotices {
  // The inner query groups by the columns of an index, which is fast even for thousands of notices.
  const rows = sql<{ type: string; isFollow: number; count: number }>(
    viewer.service.db,
    `SELECT type, relateType = 'followed' AS isFollow, SUM(count) AS count FROM (
       SELECT type, relateType, COUNT(*) AS count FROM notices
       WHERE userId = @viewer AND isRead = 0 ${hasBlocked(viewer) ? `AND ${heard}` : ''} GROUP BY type, relateType
     ) GROUP BY type, isFollow`,
  ).all({ viewer: viewer.userId });
  const countOf = (type: string, isFollow = 0) =>
    rows.find((row) => row.type === type && row.isFollow === isFollow)?.count ?? 0;
  return {
    count: rows.reduce((sum, { count }) => sum + count, 0),
    systems: countOf('system'),
    likes: countOf('works-like'),
    comments: countOf('works-comment'),
    followeds: countOf('system', 1),
    mentions: countOf('mention'),
  };
}

/** Marks a stored notice as read after the user has read the corresponding live notice. */
export function markRead(
  { db }: Service,
  userId: number,
  fromId: number,
  { type, works, comment }: Notice['message'],
): void {
  sql(
    db,
    'UPDATE notices SET isRead = 1 WHERE userId = ? AND type = ? AND fromId = ? AND worksId IS ? AND commentId IS ?',
  ).run(userId, type, fromId, works?.id ?? null, comment?.id ?? null);
}

/** Starts from the user's few unread notices, because a text can have thousands of comments. */
const markRepliesRead = "UPDATE notices SET isRead = 1 WHERE userId = ? AND type = 'works-comment' AND isRead = 0";

/** Marks all notices about replies to a text in 一图一句 as read when the user opens its comments. */
export function markTalkRead({ db }: Service, userId: number, textId: number): void {
  const isBelow = 'EXISTS (SELECT 1 FROM talkTexts WHERE id = talkCommentId AND rootId = ? AND rootId > 0)';
  sql(db, `${markRepliesRead} AND ${isBelow}`).run(userId, textId);
}

/** Marks all notices about replies below a mood as read when the user opens its comments. */
export function markMoodRead({ db }: Service, userId: number, moodId: number): void {
  const isBelow = 'EXISTS (SELECT 1 FROM moodComments WHERE id = moodCommentId AND moodId = ?)';
  sql(db, `${markRepliesRead} AND ${isBelow}`).run(userId, moodId);
}

/** Deletes the unread live notices, which the app would otherwise still announce in a bar above the feed. */
const forgetLive = ({ db }: Service, userId: number, kind: NoticeType) =>
  sql(db, 'DELETE FROM unreadNotices WHERE userId = ? AND type = ?').run(userId, kind);

export function markAllRead(service: Service, userId: number, kind: NoticeType): void {
  forgetLive(service, userId, kind);
  sql(service.db, `UPDATE notices SET isRead = 1 WHERE userId = ? AND isRead = 0 AND ${kinds[kind]}`).run(userId);
}

export function deleteAll(service: Service, userId: number, kind: NoticeType): void {
  forgetLive(service, userId, kind);
  sql(service.db, `DELETE FROM notices WHERE userId = ? AND ${kinds[kind]}`).run(userId);
}
