/** Prepares moods for the app. The author of an anonymous mood is only revealed to the author. */
import type { Database } from 'better-sqlite3';
import dayjs from 'dayjs';

import {
  type MoodLiker,
  type MoodLikeRecord,
  moodNames,
  type MoodRecord,
  type MoodShare,
  type MoodStatistics,
} from '@/api/moods';

import { type Call, Refusal, type Viewer } from '../../contracts';
import { sql } from '../../database';
import { whole } from '../../input';
import { hasBlocked, notBlocked } from '../users/records';

export interface MoodRow {
  id: number;
  userId: number;
  content: string;
  kind: number;
  bubble: number;
  isAnonymous: number;
  city: string;
  area: string;
  address: string;
  likes: number;
  comments: number;
  createdAt: number;
}

export const nobody = { user_id: 0, username: '匿名用户', avatar: '' };

/**
 * Anonymous moods are shown even if their author is blocked. Otherwise blocking somebody would reveal which anonymous
 * moods are theirs.
 */
const visible = `(m.isAnonymous = 1 OR ${notBlocked('m.userId')})`;

const timeText = (seconds: number) => dayjs.unix(seconds).format('YYYY-MM-DD HH:mm:ss');

export function findMood(call: Call, id: unknown): MoodRow {
  const mood = sql<MoodRow>(call.service.db, 'SELECT * FROM moods WHERE id = ?').get(whole(id));
  if (!mood) throw new Refusal('这条心情已经被删除了');
  return mood;
}

const isUnseen = (column: string) => `(NOT ${notBlocked(column)} AND NOT (m.isAnonymous = 1 AND ${column} = m.userId))`;

/**
 * Counts the likes and comments that the viewer can't see: those by blocked users, and replies in threads that blocked
 * users started.
 */
const unseen = `
  (SELECT COUNT(*) FROM moodLikes AS l WHERE l.moodId = m.id AND ${isUnseen('l.userId')}) AS unseenLikes,
  (SELECT COUNT(*) FROM moodComments AS c LEFT JOIN moodComments AS root ON root.id = c.rootId
   WHERE c.moodId = m.id AND (${isUnseen('c.userId')} OR ${isUnseen('root.userId')})) AS unseenComments`;

/** Returns the moods with these ids, in the same order. */
export function showMoods(viewer: Viewer, ids: number[]): MoodRecord[] {
  const rows = sql<
    MoodRow & {
      username: string;
      avatar: string;
      isLiked: number;
      unread: number;
      unseenLikes: number;
      unseenComments: number;
    }
  >(
    viewer.service.db,
    `SELECT m.*, users.username, users.avatar,
       EXISTS (SELECT 1 FROM moodLikes WHERE moodId = m.id AND userId = @viewer) AS isLiked,
       (SELECT COUNT(*) FROM moodComments
        WHERE authorId = @viewer AND moodId = m.id AND isRead = 0 AND ${notBlocked('userId')}) AS unread,
       ${hasBlocked(viewer) ? unseen : '0 AS unseenLikes, 0 AS unseenComments'}
     FROM json_each(@ids) AS wanted CROSS JOIN moods AS m ON m.id = wanted.value JOIN users ON users.id = m.userId
     ORDER BY wanted.key`,
  ).all({ ids: JSON.stringify(ids), viewer: viewer.userId });
  return rows.map((row) => {
    const isHidden = row.isAnonymous === 1 && row.userId !== viewer.userId;
    return {
      id: row.id,
      uid: isHidden ? 0 : row.userId,
      user_name: isHidden ? '' : row.username,
      avatar: isHidden ? '' : row.avatar && viewer.address(row.avatar),
      is_anonymous: row.isAnonymous === 1,
      content: row.content,
      current_mood: row.kind,
      bubble: row.bubble,
      likes: row.likes - row.unseenLikes,
      is_like: row.isLiked === 1,
      comments: row.comments - row.unseenComments,
      not_read_comments_count: row.unread,
      created_at: timeText(row.createdAt),
      city: row.city,
      area: row.area,
      address: row.address,
    };
  });
}

/** The number of moods that float across the wall. */
const wallSize = 40;

export function latestMoods(viewer: Viewer, page: number): MoodRecord[] {
  const rows = sql<{ id: number }>(
    viewer.service.db,
    `SELECT id FROM moods AS m ${hasBlocked(viewer) ? `WHERE ${visible}` : ''}
     ORDER BY id DESC LIMIT @wallSize OFFSET @offset`,
  ).all({ viewer: viewer.userId, wallSize, offset: (Math.max(page, 1) - 1) * wallSize });
  return showMoods(
    viewer,
    rows.map(({ id }) => id),
  );
}

/** Returns random moods. `ORDER BY random()` over the whole table would be too slow. */
export function randomMoods(viewer: Viewer): MoodRecord[] {
  const { db } = viewer.service;
  const { first, last } = sql<{ first: number; last: number }>(
    db,
    'SELECT (SELECT MIN(id) FROM moods) AS first, (SELECT MAX(id) FROM moods) AS last',
  ).get()!;
  const next = sql<{ id: number }>(
    db,
    `SELECT id FROM moods AS m WHERE id >= @from AND ${visible} ORDER BY id LIMIT 1`,
  );
  const found = new Set<number>();
  for (let tries = 0; tries < 4 * wallSize && found.size < wallSize; tries++) {
    const mood = next.get({ from: first + Math.floor(Math.random() * (last - first + 1)), viewer: viewer.userId });
    if (mood) found.add(mood.id);
  }
  return showMoods(viewer, [...found]);
}

export function ownMoods(call: Call, { limit, offset }: { limit: number; offset: number }): MoodRecord[] {
  const rows = sql<{ id: number }>(
    call.service.db,
    'SELECT id FROM moods WHERE userId = ? ORDER BY id DESC LIMIT ? OFFSET ?',
  );
  return showMoods(
    call,
    rows.all(call.requireUser(), limit, offset).map(({ id }) => id),
  );
}

const mostLikers = 200;

/** Returns the users who like a mood, most recent first. The author of an anonymous mood isn't among them. */
export function likersOf(viewer: Viewer, moodId: number): MoodLiker[] {
  const rows = sql<{ id: number; uid: number; user_name: string; avatar: string }>(
    viewer.service.db,
    `SELECT l.id, l.userId AS uid, username AS user_name, avatar
     FROM moodLikes AS l JOIN users ON users.id = l.userId JOIN moods AS m ON m.id = l.moodId
     WHERE l.moodId = @moodId AND NOT (m.isAnonymous = 1 AND l.userId = m.userId) AND ${notBlocked('l.userId')}
     ORDER BY l.id DESC LIMIT @mostLikers`,
  ).all({ moodId, viewer: viewer.userId, mostLikers });
  return rows.map((row) => ({ ...row, avatar: row.avatar && viewer.address(row.avatar) }));
}

/** Returns the likes that the user's moods have received, or those that the user has given, most recent first. */
export function listLikes(
  call: Call,
  side: 'got' | 'given',
  { limit, offset }: { limit: number; offset: number },
): MoodLikeRecord[] {
  const chosen =
    side === 'got'
      ? `moodLikes AS l WHERE l.authorId = @viewer AND l.userId <> @viewer AND ${notBlocked('l.userId')}`
      : `moodLikes AS l JOIN moods AS m ON m.id = l.moodId WHERE l.userId = @viewer AND ${visible}`;
  const rows = sql<MoodRow & { likeId: number; likedAt: number; personId: number; username: string; avatar: string }>(
    call.service.db,
    `SELECT m.*, l.id AS likeId, l.createdAt AS likedAt, users.id AS personId, username, avatar
     FROM (SELECT l.* FROM ${chosen} ORDER BY l.createdAt DESC, l.id DESC LIMIT @limit OFFSET @offset) AS l
       JOIN moods AS m ON m.id = l.moodId JOIN users ON users.id = ${side === 'got' ? 'l.userId' : 'm.userId'}
     ORDER BY l.createdAt DESC, l.id DESC`,
  ).all({ viewer: call.requireUser(), limit, offset });
  return rows.map((row) => {
    const isAnonymous = side === 'given' && row.isAnonymous === 1;
    return {
      id: row.likeId,
      mid: row.id,
      cover_uid: isAnonymous ? 0 : row.personId,
      user_name: isAnonymous ? '' : row.username,
      avatar: isAnonymous ? '' : row.avatar && call.address(row.avatar),
      is_anonymous: isAnonymous,
      current_mood: row.kind,
      content: row.content,
      likes: row.likes,
      created_at: timeText(row.likedAt),
    };
  });
}

/**
 * Returns what notices show about these comments, by comment id. If the author of an anonymous mood has replied, the
 * notice doesn't reveal the name.
 */
export function findMoodComments(viewer: Viewer, ids: number[]) {
  const rows = sql<{ id: number; content: string; moodId: number; kind: number; isHidden: number }>(
    viewer.service.db,
    `SELECT c.id, c.content, m.id AS moodId, kind, isAnonymous AND c.userId = m.userId AS isHidden
     FROM moodComments AS c JOIN moods AS m ON m.id = c.moodId WHERE c.id IN (SELECT value FROM json_each(?))`,
  ).all(JSON.stringify(ids));
  const notice = ({ id, content, moodId, kind, isHidden }: (typeof rows)[number]) => ({
    comment: { id, content },
    mood: { id: moodId, picture: viewer.address(`/moods/icons/${kind}.png`) },
    ...(isHidden && { from_user: nobody }),
  });
  return new Map(rows.map((row) => [row.id, notice(row)]));
}

const countUnread = ({ service: { db }, userId }: Viewer, table: 'moodLikes' | 'moodComments') =>
  sql<{ count: number }>(
    db,
    `SELECT COUNT(*) AS count FROM ${table} WHERE authorId = @viewer AND isRead = 0 AND ${notBlocked('userId')}`,
  ).get({ viewer: userId })!.count;

export const hasUnreadMoods = (viewer: Viewer) =>
  countUnread(viewer, 'moodLikes') + countUnread(viewer, 'moodComments') > 0;

export function readStatistics(viewer: Viewer, isFull: boolean): MoodStatistics {
  const { db } = viewer.service;
  const [likes, comments] = [countUnread(viewer, 'moodLikes'), countUnread(viewer, 'moodComments')];
  const wall = sql<{ moods: number; people: number }>(
    db,
    'SELECT TOTAL(moods) AS moods, COUNT(*) AS people FROM moodAuthors',
  ).get()!;
  return {
    mood_count: wall.moods,
    participants: wall.people,
    not_read_likes_count: likes,
    not_read_comments_count: comments,
    not_read_count: likes + comments,
    ...(isFull && { current_mood_statistics: countKinds(db) }),
  };
}

function countKinds(db: Database): MoodShare[] {
  const rows = sql<{ kind: number; moods: number }>(db, 'SELECT kind, moods FROM moodKinds').all();
  const counts = new Map(rows.map(({ kind, moods }) => [kind, moods]));
  return moodNames.map((name, index) => ({
    current_mood: index + 1,
    current_mood_text: name,
    count: counts.get(index + 1) ?? 0,
  }));
}
