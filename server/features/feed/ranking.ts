/** The users with the most likes today, this week and this month. Triggers keep the counts up to date. */
import type { RankEntry } from '@/api/people';

import type { Call } from '../../contracts';
import { sql } from '../../database';

const dayOf = (time: string) => `CAST(strftime('%Y%m%d', ${time}, 'unixepoch', 'localtime') AS INTEGER)`;
const count = (like: string, sign: '+' | '-') => `
  INSERT INTO likesByDay SELECT ${dayOf(`${like}.createdAt`)}, userId, 0 FROM works WHERE id = ${like}.worksId
    ON CONFLICT DO NOTHING;
  UPDATE likesByDay SET likes = likes ${sign} 1
    WHERE day = ${dayOf(`${like}.createdAt`)} AND userId = (SELECT userId FROM works WHERE id = ${like}.worksId);`;

export const likesByDay = `
  CREATE TABLE likesByDay (
    day INTEGER NOT NULL,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    likes INTEGER NOT NULL,
    PRIMARY KEY (day, userId)
  ) WITHOUT ROWID;
  CREATE INDEX likesByUser ON likesByDay (userId);
  INSERT INTO likesByDay SELECT ${dayOf('l.createdAt')} AS day, w.userId, COUNT(*)
    FROM worksLikes AS l JOIN works AS w ON w.id = l.worksId GROUP BY day, w.userId;
  CREATE TRIGGER likeCounted AFTER INSERT ON worksLikes BEGIN ${count('new', '+')} END;
  CREATE TRIGGER likeDiscounted AFTER DELETE ON worksLikes BEGIN ${count('old', '-')} END;`;

/** SQL expressions for the keys of the day, the week (starting on Monday) and the month that contain a time. */
const periods = {
  daily: (time: string) => `strftime('day %Y%m%d', ${time}, 'unixepoch', 'localtime')`,
  weekly: (time: string) => `strftime('week %Y%m%d', ${time}, 'unixepoch', 'localtime', 'weekday 0', '-6 days')`,
  monthly: (time: string) => `strftime('month %Y%m', ${time}, 'unixepoch', 'localtime')`,
};
type Period = keyof typeof periods;
const names: Period[] = ['daily', 'weekly', 'monthly'];

const countInPeriods = (like: string, change: '1' | '-1') => `
  INSERT INTO likesByPeriod
    SELECT value, userId, ${change}
    FROM works, json_each(json_array(${names.map((name) => periods[name](`${like}.createdAt`))})) WHERE works.id = ${like}.worksId
    ON CONFLICT DO UPDATE SET likes = likes + ${change};`;

export const countAllLikes = names
  .map(
    (name) => `INSERT INTO likesByPeriod SELECT ${periods[name]('l.createdAt')} AS period, w.userId, COUNT(*)
      FROM worksLikes AS l JOIN works AS w ON w.id = l.worksId GROUP BY period, w.userId;`,
  )
  .join('\n');

/**
 * Migration: replaces the counts per day, which had to be added up for each request, with counts per day, week and
 * month.
 */
export const likesByPeriod = `
  DROP TRIGGER likeCounted;
  DROP TRIGGER likeDiscounted;
  DROP TABLE likesByDay;
  CREATE TABLE likesByPeriod (
    period TEXT NOT NULL,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    likes INTEGER NOT NULL,
    PRIMARY KEY (period, userId)
  ) WITHOUT ROWID;
  CREATE INDEX likesByRank ON likesByPeriod (period, likes DESC, userId);
  CREATE INDEX likesByPerson ON likesByPeriod (userId);
  ${countAllLikes}
  CREATE TRIGGER likeCounted AFTER INSERT ON worksLikes BEGIN ${countInPeriods('new', '1')} END;
  CREATE TRIGGER likeDiscounted AFTER DELETE ON worksLikes BEGIN ${countInPeriods('old', '-1')} END;`;

/**
 * Migration: removing a like no longer inserts rows. When users who have liked their own works close their accounts, the
 * likes are deleted before the works, and a row for a deleted user would violate the foreign key.
 */
export const likesOnlyTaken = `
  DROP TRIGGER likeDiscounted;
  CREATE TRIGGER likeDiscounted AFTER DELETE ON worksLikes BEGIN
    UPDATE likesByPeriod SET likes = likes - 1
      WHERE userId = (SELECT userId FROM works WHERE id = old.worksId)
        AND period IN (${names.map((name) => periods[name]('old.createdAt'))});
  END;`;

/**
 * Migration: subtracts the likes of a work that is deleted. When its rows of `worksLikes` are deleted, the work no longer
 * exists, and `likeDiscounted` can't find the author. Counts everything again, because of the works that have been
 * deleted before.
 */
export const likesOfDeleted = `
  CREATE TRIGGER likedWorkRemoved BEFORE DELETE ON works WHEN old.likes > 0 BEGIN
    UPDATE likesByPeriod SET likes = likesByPeriod.likes - lost.likes
      FROM (SELECT value AS period, COUNT(*) AS likes
            FROM worksLikes, json_each(json_array(${names.map((name) => periods[name]('createdAt'))}))
            WHERE worksId = old.id GROUP BY value) AS lost
      WHERE likesByPeriod.period = lost.period AND userId = old.userId;
  END;
  DELETE FROM likesByPeriod;
  ${countAllLikes}`;

const most = 100;

export function rankPeople(call: Call) {
  const { db, now } = call.service;
  const values = { now: now(), userId: call.userId, most };

  const find = (name: Period) =>
    sql<Omit<RankEntry, 'rank' | 'isV'> & { isV: number }>(
      db,
      // Users who hide their works aren't listed.
      `SELECT userId AS user_id, likes, username, avatar, isV FROM likesByPeriod CROSS JOIN users ON users.id = userId
       WHERE period = ${periods[name]('@now')} AND likes > 0 AND showsWorks = 1
       ORDER BY likes DESC, userId LIMIT @most`,
    )
      .all(values)
      .map((row, index): RankEntry => ({
        ...row,
        rank: index + 1,
        avatar: row.avatar && call.address(row.avatar),
        isV: row.isV === 1,
      }));
  const ownLikes = (name: Period) =>
    sql<{ likes: number }>(
      db,
      `SELECT likes FROM likesByPeriod WHERE period = ${periods[name]('@now')} AND userId = @userId`,
    ).get(values)?.likes ?? 0;
  return {
    daily: find('daily'),
    weekly: find('weekly'),
    monthly: find('monthly'),
    currentUserLikes: { daily: ownLikes('daily'), weekly: ownLikes('weekly'), monthly: ownLikes('monthly') },
  };
}
