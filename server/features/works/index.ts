/** Works: the feeds, single works, and what people do with them. */
import { featured, hot, latest, listCategories } from './categories';
import { type Feature, on, Refusal, type RequestData, type Viewer } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { feedLimits, page, text, whole } from '../../input';
import { tellFollowers } from '../push/notices';
import { listPeople } from '../users/records';
import { addSampleWorks } from './samples';
import { findOwnWorks, findWorks, listFiles, listWorks, removeUnused, showWorks, unblocked } from './records';
import { readTemplate } from './templates';

const tables = `
  CREATE TABLE IF NOT EXISTS works (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    hashId TEXT NOT NULL UNIQUE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    title TEXT NOT NULL DEFAULT '',
    description TEXT NOT NULL DEFAULT '',
    isPublic INTEGER NOT NULL DEFAULT 1,
    featured INTEGER NOT NULL DEFAULT 0,
    original INTEGER NOT NULL DEFAULT 0,
    allowShare INTEGER NOT NULL DEFAULT 1,
    allowTip INTEGER NOT NULL DEFAULT 1,
    hasVideo INTEGER NOT NULL DEFAULT 0,
    isNFT INTEGER NOT NULL DEFAULT 0,
    musicId INTEGER,
    templateId INTEGER,
    templateOption INTEGER NOT NULL DEFAULT 0,
    -- The work that this one reposts; stays when that one is deleted.
    forwardId INTEGER,
    city TEXT NOT NULL DEFAULT '',
    district TEXT NOT NULL DEFAULT '',
    address TEXT NOT NULL DEFAULT '',
    longitude REAL,
    latitude REAL,
    views INTEGER NOT NULL DEFAULT 0,
    shares INTEGER NOT NULL DEFAULT 0,
    likes INTEGER NOT NULL DEFAULT 0,
    favorites INTEGER NOT NULL DEFAULT 0,
    comments INTEGER NOT NULL DEFAULT 0
  );
  CREATE INDEX IF NOT EXISTS worksByTime ON works (isPublic, createdAt);
  CREATE INDEX IF NOT EXISTS worksByAuthor ON works (userId, createdAt);

  CREATE TABLE IF NOT EXISTS worksImages (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    position INTEGER NOT NULL,
    image TEXT NOT NULL,
    width INTEGER NOT NULL,
    height INTEGER NOT NULL,
    video TEXT,
    description TEXT NOT NULL DEFAULT '',
    nftKey TEXT,
    -- What the picture looks like, in a few bytes: tells similar pictures when one is minted.
    fingerprint TEXT,
    PRIMARY KEY (worksId, position)
  ) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS worksTemplates (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    position INTEGER NOT NULL,
    template TEXT NOT NULL,
    PRIMARY KEY (worksId, position)
  ) WITHOUT ROWID;

  CREATE TABLE IF NOT EXISTS tags (
    id INTEGER PRIMARY KEY,
    name TEXT NOT NULL UNIQUE,
    isHot INTEGER NOT NULL DEFAULT 0,
    createdAt INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS worksTags (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    tagId INTEGER NOT NULL REFERENCES tags (id),
    position INTEGER NOT NULL,
    PRIMARY KEY (worksId, tagId)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS worksTagsByTag ON worksTags (tagId);

  CREATE TABLE IF NOT EXISTS worksLikes (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    PRIMARY KEY (worksId, userId)
  ) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS worksFavorites (
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    PRIMARY KEY (worksId, userId)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS favoritesByUser ON worksFavorites (userId, createdAt);
  CREATE TABLE IF NOT EXISTS tips (
    id INTEGER PRIMARY KEY,
    worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE,
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    cents INTEGER NOT NULL,
    createdAt INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS tipsByWorks ON tips (worksId);

  CREATE TRIGGER IF NOT EXISTS likeAdded AFTER INSERT ON worksLikes
    BEGIN UPDATE works SET likes = likes + 1 WHERE id = new.worksId; END;
  CREATE TRIGGER IF NOT EXISTS likeRemoved AFTER DELETE ON worksLikes
    BEGIN UPDATE works SET likes = likes - 1 WHERE id = old.worksId; END;
  CREATE TRIGGER IF NOT EXISTS favoriteAdded AFTER INSERT ON worksFavorites
    BEGIN UPDATE works SET favorites = favorites + 1 WHERE id = new.worksId; END;
  CREATE TRIGGER IF NOT EXISTS favoriteRemoved AFTER DELETE ON worksFavorites
    BEGIN UPDATE works SET favorites = favorites - 1 WHERE id = old.worksId; END;`;

const withTag = (name: string) =>
  `w.id IN (SELECT worksId FROM worksTags JOIN tags ON tags.id = tagId WHERE tags.name = ${name})`;

const withWords = `NOT EXISTS (
  SELECT 1 FROM json_each(@words) WHERE instr(
    lower(w.title || ' ' || w.description || ' ' || author.username || ' ' || ifnull(
      (SELECT group_concat(name, ' ') FROM worksTags JOIN tags ON tags.id = tagId WHERE worksId = w.id), '')),
    value) = 0)`;

/** Liked, talked about and picked works first, the fresher the higher. */
const hottestFirst = `(20 + w.likes + 2 * w.comments + 3 * w.favorites + 40 * w.featured)
  / (2 + (@now - w.createdAt) / 86400.0) DESC, w.id DESC`;

/** What a search asks for: a category, a tag, or words anywhere in a work. */
function selectionOf(data: RequestData, { service }: Viewer) {
  const tag = text(data.tags).replaceAll('#', '').trim();
  if (tag === hot || tag === '') return { where: unblocked, order: hottestFirst, values: { now: service.now() } };
  if (tag === latest) return { where: unblocked };
  if (tag.startsWith(featured)) return { where: `w.featured = 1 AND ${unblocked}` };
  const isTag = sql(service.db, 'SELECT 1 FROM worksTags JOIN tags ON tags.id = tagId WHERE name = ?').get(tag);
  if (data.type === 'system' || (data.type !== 'keywords' && isTag)) {
    return { where: `${withTag('@tag')} AND ${unblocked}`, values: { tag } };
  }
  return {
    join: 'JOIN users AS author ON author.id = w.userId',
    where: `${withWords} AND ${unblocked}`,
    values: { words: JSON.stringify(tag.toLowerCase().split(/\s+/)) },
  };
}

function searchWorks(data: RequestData, viewer: Viewer) {
  const selection = selectionOf(data, viewer);
  const collection = text(data.systemTags);
  if (!collection) return { works: listWorks(viewer, data, selection) };
  return {
    works: listWorks(viewer, data, {
      ...selection,
      where: `${selection.where} AND ${withTag('@collection')}`,
      values: { ...selection.values, collection },
    }),
  };
}

export const works: Feature = {
  name: 'works',
  tables: [tables],
  endpoints: [
    on(
      api.works.works,
      (data, call) => ({ works: listWorks(call, data, { where: unblocked }), events: [] }),
      feedLimits,
    ),

    on(api.followWorks, (data, call) => {
      call.requireUser();
      const where = 'w.userId IN (SELECT followId FROM follows WHERE userId = @viewer)';
      return { works: listWorks(call, data, { where }), events: [] };
    }),

    on(api.works.favorites, (data, call) => {
      call.requireUser();
      const join = 'JOIN worksFavorites AS f ON f.worksId = w.id';
      const order = 'f.createdAt DESC, w.id DESC';
      return { works: listWorks(call, data, { join, where: 'f.userId = @viewer', order }), events: [] };
    }),

    on(api.works.search, searchWorks, feedLimits),
    on(api.works.searchZhonghua, searchWorks, feedLimits),
    on(api.works.category, (_data, { service }) => listCategories(service)),
    on(api.worksDetail, (data, call) => ({ works: showWorks(call, [findWorks(call, data.works_id).id])[0] })),

    on(api.worksDigg, (data, call) => {
      const userId = call.requireUser();
      const { db, now, notify } = call.service;
      const { id, userId: authorId } = findWorks(call, data.works_id);
      const isDigg = data.type !== 'remove';
      if (isDigg) {
        const { changes } = sql(db, 'INSERT OR IGNORE INTO worksLikes VALUES (?, ?, ?)').run(id, userId, now());
        if (changes > 0 && authorId !== userId) {
          const message = { type: 'works-like', text: '赞了你的作品', works: { id } };
          notify(authorId, { eventType: 'works-like', message, from: userId });
        }
      } else {
        sql(db, 'DELETE FROM worksLikes WHERE worksId = ? AND userId = ?').run(id, userId);
      }
      return { isDigg, digg: findWorks(call, id).likes };
    }),

    on(api.worksDiggList, (data, call) => {
      const { id } = findWorks(call, data.works_id);
      const people = sql<{ userId: number }>(
        call.service.db,
        'SELECT userId FROM worksLikes WHERE worksId = ? ORDER BY createdAt DESC, userId LIMIT ? OFFSET ?',
      );
      const { limit, offset } = page(data);
      return {
        userlists: listPeople(
          call,
          people.all(id, limit, offset).map(({ userId }) => userId),
        ),
      };
    }),

    on(api.works.addFavorite, (data, call) => {
      const userId = call.requireUser();
      const { db, now } = call.service;
      const { id } = findWorks(call, data.works_id);
      sql(db, 'INSERT OR IGNORE INTO worksFavorites VALUES (?, ?, ?)').run(id, userId, now());
      return { message: '收藏成功' };
    }),

    on(api.works.removeFavorite, (data, call) => {
      const userId = call.requireUser();
      const remove = sql(call.service.db, 'DELETE FROM worksFavorites WHERE worksId = ? AND userId = ?');
      remove.run(whole(data.works_id), userId);
      return { message: '已取消收藏' };
    }),

    on(api.works.updateViews, (data, call) => {
      const { id } = findWorks(call, data.works_id);
      return sql<{ views: number }>(call.service.db, 'UPDATE works SET views = views + 1 WHERE id = ? RETURNING views').get(id)!;
    }),

    on(api.works.tipUsers, (data, call) => {
      const { id } = findWorks(call, data.works_id);
      const people = sql<{ userId: number }>(
        call.service.db,
        'SELECT userId FROM tips WHERE worksId = ? GROUP BY userId ORDER BY MAX(id) DESC LIMIT 50',
      );
      return {
        tipUsers: listPeople(
          call,
          people.all(id).map(({ userId }) => userId),
        ),
      };
    }),

    on(api.works.templates, (data, call) => {
      const { id, userId, templateOption } = findWorks(call, data.works_id);
      const kept = sql<{ template: string }>(
        call.service.db,
        'SELECT template FROM worksTemplates WHERE worksId = ? AND position = ?',
      ).get(id, whole(data.imageIdx));
      const isAllowed = templateOption === 1 || userId === call.userId;
      if (!kept || !isAllowed) throw new Refusal('该作品没有公开模板');
      return { template: readTemplate(kept.template, call) };
    }),

    on(api.works.setPublic, (data, call) => {
      call.requireUser();
      const { id } = findOwnWorks(call, data.works_id);
      const isPublic = data.public === true || data.public === 1;
      sql(call.service.db, 'UPDATE works SET isPublic = ? WHERE id = ?').run(isPublic ? 1 : 0, id);
      return { public: isPublic };
    }),

    on(api.worksDelete, async (data, call) => {
      const userId = call.requireUser();
      const { id, isPublic } = findOwnWorks(call, data.works_id);
      const files = listFiles(call.service, id);
      sql(call.service.db, 'DELETE FROM works WHERE id = ?').run(id);
      await removeUnused(call.service, userId, files);
      if (isPublic) tellFollowers(call.service, userId, 'works-delete', id);
      return { message: '已删除' };
    }),
  ],

  samples: [addSampleWorks],
};
