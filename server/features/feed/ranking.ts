/** Who was liked most, today and this week. Each day's likes are counted as they come. */
import type { Call } from '../../contracts';
import { sql } from '../../database';
import { listPeople } from '../users/records';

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

const day = 86400;
const most = 100;

/** How many days of the running period lie behind: weeks begin on Monday. */
const periods = {
  daily: () => 0,
  weekly: (today: Date) => (today.getDay() + 6) % 7,
  monthly: (today: Date) => today.getDate() - 1,
};

export function rankPeople(call: Call) {
  const { db, now } = call.service;
  const today = new Date(now() * 1000);
  const since = (days: number) => {
    const first = new Date((now() - days * day) * 1000);
    return first.getFullYear() * 10_000 + (first.getMonth() + 1) * 100 + first.getDate();
  };
  const likes = sql<{ userId: number; likes: number }>(
    db,
    `SELECT userId, SUM(likes) AS likes FROM likesByDay WHERE day >= ? GROUP BY userId
     HAVING SUM(likes) > 0 ORDER BY SUM(likes) DESC, userId LIMIT ?`,
  );
  const own = sql<{ likes: number }>(db, 'SELECT IFNULL(SUM(likes), 0) AS likes FROM likesByDay WHERE userId = ? AND day >= ?');

  const rank = (period: keyof typeof periods) => {
    const rows = likes.all(since(periods[period](today)), most);
    const people = new Map(listPeople(call, rows.map(({ userId }) => userId)).map((person) => [person.user_id, person]));
    return rows.map((row, place) => ({ ...people.get(row.userId)!, rank: place + 1, likes: row.likes }));
  };
  const ownLikes = (period: keyof typeof periods) => own.get(call.userId, since(periods[period](today)))!.likes;
  return {
    daily: rank('daily'),
    weekly: rank('weekly'),
    monthly: rank('monthly'),
    currentUserLikes: { daily: ownLikes('daily'), weekly: ownLikes('weekly'), monthly: ownLikes('monthly') },
  };
}
