/** Starts and ends events automatically, according to their series. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { type Round, roundsSince } from '../../rounds';
import { type Series, series } from './themes';

const events = `
  CREATE TABLE events (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    series TEXT NOT NULL,
    name TEXT NOT NULL,
    subtitle TEXT NOT NULL,
    tagId INTEGER NOT NULL REFERENCES tags (id),
    picture TEXT NOT NULL,
    isRanked INTEGER NOT NULL,
    startsAt INTEGER NOT NULL,
    endsAt INTEGER NOT NULL,
    -- 1 until the event is closed. Likes are only counted until then.
    isOpen INTEGER NOT NULL DEFAULT 1
  );
  CREATE INDEX eventsByEnd ON events (endsAt, isRanked);
  CREATE INDEX eventsBySeries ON events (series, endsAt);
  CREATE INDEX openEvents ON events (tagId) WHERE isOpen = 1 AND isRanked = 1;`;

const add = (author: string, amount: string, which: string) => `
  INSERT INTO eventScores SELECT events.id, ${author}, ${amount} FROM ${which}
    ON CONFLICT DO UPDATE SET likes = likes + excluded.likes;`;

/**
 * Returns SQL that subtracts likes. It must not insert rows: the likes may be deleted together with the author's
 * account, and a row for a deleted user would violate the foreign key.
 */
const take = (author: string, amount: string, which: string) => `
  UPDATE eventScores SET likes = likes - ${amount} WHERE userId = ${author} AND eventId IN (SELECT events.id FROM ${which});`;

const open = 'events.isOpen = 1 AND events.isRanked = 1';
const ofWork = (work: string) =>
  `worksTags CROSS JOIN events ON events.tagId = worksTags.tagId AND ${open} WHERE worksTags.worksId = ${work}.id`;
const ofTag = (row: string) =>
  `works CROSS JOIN events ON events.tagId = ${row}.tagId AND ${open} WHERE works.id = ${row}.worksId AND works.isPublic = 1`;

/** The likes that each author has received in an event. Triggers keep these counts up to date. */
const scores = `
  CREATE TABLE eventScores (
    eventId INTEGER NOT NULL REFERENCES events (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    likes INTEGER NOT NULL,
    PRIMARY KEY (eventId, userId)
  ) WITHOUT ROWID;
  CREATE INDEX eventScoresByRank ON eventScores (eventId, likes DESC, userId);
  CREATE INDEX eventScoresByUser ON eventScores (userId);
  CREATE TRIGGER eventWorkLiked AFTER UPDATE OF likes ON works WHEN new.isPublic = 1 AND new.likes > old.likes
    BEGIN ${add('new.userId', 'new.likes - old.likes', ofWork('new'))} END;
  CREATE TRIGGER eventWorkUnliked AFTER UPDATE OF likes ON works WHEN new.isPublic = 1 AND new.likes < old.likes
    BEGIN ${take('new.userId', '(old.likes - new.likes)', ofWork('new'))} END;
  CREATE TRIGGER eventWorkShown AFTER UPDATE OF isPublic ON works WHEN new.isPublic > old.isPublic AND new.likes > 0
    BEGIN ${add('new.userId', 'new.likes', ofWork('new'))} END;
  CREATE TRIGGER eventWorkHidden AFTER UPDATE OF isPublic ON works WHEN new.isPublic < old.isPublic
    BEGIN ${take('new.userId', 'new.likes', ofWork('new'))} END;
  CREATE TRIGGER eventWorkTagged AFTER INSERT ON worksTags WHEN (SELECT likes FROM works WHERE id = new.worksId) > 0
    BEGIN ${add('works.userId', 'works.likes', ofTag('new'))} END;
  CREATE TRIGGER eventWorkUntagged AFTER DELETE ON worksTags
    WHEN (SELECT likes FROM works WHERE id = old.worksId AND isPublic = 1) > 0
    BEGIN ${take(
      '(SELECT userId FROM works WHERE id = old.worksId)',
      '(SELECT likes FROM works WHERE id = old.worksId)',
      `events WHERE events.tagId = old.tagId AND ${open}`,
    )} END;
  -- A BEFORE trigger, because the tags of the work, which it needs, are deleted together with the work.
  CREATE TRIGGER eventWorkRemoved BEFORE DELETE ON works WHEN old.isPublic = 1 AND old.likes > 0
    BEGIN ${take('old.userId', 'old.likes', ofWork('old'))} END;`;

export const eventTables = events + scores;

function begin({ db }: Service, { name: seriesName, themes, isRanked }: Series, { startsAt, endsAt }: Round) {
  const { count } = sql<{ count: number }>(db, 'SELECT COUNT(*) AS count FROM events WHERE series = ?').get(
    seriesName,
  )!;
  const { name, subtitle, tag, photo } = themes[count % themes.length];
  sql(db, 'INSERT OR IGNORE INTO tags (name, createdAt) VALUES (?, ?)').run(tag, startsAt);
  const { lastInsertRowid: id } = sql(
    db,
    `INSERT INTO events (series, name, subtitle, tagId, picture, isRanked, startsAt, endsAt)
     SELECT ?, ?, ?, id, ?, ?, ?, ? FROM tags WHERE name = ?`,
  ).run(seriesName, name, subtitle, `/samples/wide/${photo}`, isRanked ? 1 : 0, startsAt, endsAt, tag);
  if (!isRanked) return;
  sql(
    db,
    `INSERT INTO eventScores SELECT events.id, works.userId, SUM(works.likes)
     FROM events CROSS JOIN worksTags ON worksTags.tagId = events.tagId CROSS JOIN works ON works.id = worksTags.worksId
     WHERE events.id = ? AND works.isPublic = 1 AND works.likes > 0 GROUP BY works.userId`,
  ).run(id);
}

/** Closes finished events and starts the next ones. Called before events are listed. */
export function keepEventsRunning(service: Service): void {
  const { db, now } = service;
  const time = now();
  for (const entry of series) {
    const last = sql<{ endsAt: number | null }>(db, 'SELECT MAX(endsAt) AS endsAt FROM events WHERE series = ?').get(
      entry.name,
    )!;
    if (last.endsAt !== null && last.endsAt > time) continue;
    for (const round of roundsSince(last.endsAt, entry.days, entry.earlier, time)) begin(service, entry, round);
    sql(db, 'UPDATE events SET isOpen = 0 WHERE isOpen = 1 AND endsAt <= ?').run(time);
  }
}
