/** Works: the feeds, single works, likes, favourites and other actions. */
import type { Database } from 'better-sqlite3';

import { type Feature, on, Refusal, type RequestData, type Viewer } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { degrees, feedLimits, ids, page, text, whole } from '../../input';
import { matching } from '../../search';
import { eventRow, readPromotion, topRows } from '../feed/insertedRows';
import { takeBackNotice, tellFollowers } from '../push/notices';
import { selectPeople } from '../users/records';
import { featured, hot, latest, listCategories } from './categories';
import { serveWorksPages } from './page';
import { favoritesOf, findOwnWorks, findWorks, listWorks, type Selection, showWorks, uploadsIn } from './records';
import { addSampleMedia } from './sampleMedia';
import { addSampleWorks, mendStickers, redrawPosters, renewVerses } from './samples';
import { tables } from './tables';
import { readTemplate } from './templates';

/** The prefix of searches for works that have several tags: "SYSTEMTAG-手机壁纸 AND 城市". */
const allOf = 'SYSTEMTAG-';

const byHeat = 'w.heat DESC, w.id DESC';

/**
 * Converts a search request to a selection of works: by category, by tag, by position, or by words anywhere in a work.
 */
function selectionOf(data: RequestData, { service: { db } }: Viewer): Selection {
  if (data.type === 'nearby') return nearby(data);
  const tag = text(data.tags).replaceAll('#', '').trim();
  if (tag === hot || tag === '') return { order: byHeat };
  if (tag === latest) return ids(data.ignoreIds).length > 0 && whole(data.page) > 1 ? { where: notNewer } : {};
  // Apps open the featured works from a push notice as 精选作品.
  if (tag === featured || tag === '精选作品') return { where: 'w.featured = 1' };
  if (tag.startsWith(allOf)) return withTags(tag.slice(allOf.length).split(' AND '), data, db);
  const tagId = findTag(db, tag);
  if (data.type === 'system' || (data.type !== 'keywords' && tagId)) {
    return withTag(tagId, data, db, data.orderBy === 'heat' ? byHeat : undefined);
  }
  return {
    from: 'worksText CROSS JOIN works AS w ON w.id = worksText.rowid',
    where: 'worksText MATCH @words',
    order: 'worksText.rowid DESC',
    values: { words: matching(tag) },
  };
}

/**
 * SQL condition that excludes works published after the first page was loaded. Users see these at the top after
 * refreshing. On a later page, they would appear below older works and count as already seen.
 */
const notNewer = `w.createdAt <= IFNULL(
  (SELECT createdAt FROM works WHERE isPublic = 1 AND isListed(id) ORDER BY createdAt DESC LIMIT 1),
  ${Number.MAX_SAFE_INTEGER})`;

/**
 * The maximum distance of nearby works, in degrees. The index `worksByPlace` is sorted by whole degrees of latitude,
 * then by longitude.
 */
const reach = 1;

/** The squared distance in degrees. This approximation is sufficient for sorting. */
const distance = 'pow(w.latitude - @latitude, 2) + pow((w.longitude - @longitude) * cos(radians(@latitude)), 2)';

function nearby({ geolocation }: RequestData): Selection {
  const width = `min(@radius / cos(radians(@latitude)), ${reach})`;
  return {
    from: 'works AS w INDEXED BY worksByPlace',
    where: `floor(w.latitude) IN (floor(@latitude) - 1, floor(@latitude), floor(@latitude) + 1)
      AND w.latitude BETWEEN @latitude - ${reach} AND @latitude + ${reach}
      AND w.longitude BETWEEN @longitude - ${width} AND @longitude + ${width}
      AND ${distance} <= @radius * @radius`,
    order: `${distance}, w.id DESC`,
    values: {
      latitude: degrees(geolocation?.latitude, 90),
      longitude: degrees(geolocation?.longitude, 180),
      radius: 2 * reach,
    },
    // Tries smaller areas first. In a city, even a small area contains enough works to fill a page, and fewer works
    // must be sorted.
    narrower: [{ radius: 0.02 }, { radius: 0.2 }],
  };
}

const findTag = (db: Database, name: string) =>
  sql<{ id: number }>(db, 'SELECT id FROM tags WHERE name = ?').get(name)?.id ?? 0;

/**
 * Selects the works with a tag. If the tag has few works, they are read one by one. If it has many, it is faster to go
 * through an index that is already in the right order, and to skip the works without the tag.
 */
function withTag(tagId: number, { worksType }: RequestData, db: Database, order?: string): Selection {
  const works = sql<{ works: number }>(db, 'SELECT works FROM tags WHERE id = ?').get(tagId)?.works ?? 0;
  if (works >= 1000 && (order || worksType === 'video')) {
    const where = 'EXISTS (SELECT 1 FROM worksTags WHERE worksId = w.id AND tagId = @tagId)';
    return { where, order: order ?? 'w.id DESC', values: { tagId } };
  }
  return {
    from: 'worksTags AS t CROSS JOIN works AS w ON w.id = t.worksId',
    where: 't.tagId = @tagId',
    order: order ?? 't.worksId DESC',
    values: { tagId },
  };
}

function withTags(names: string[], data: RequestData, db: Database): Selection {
  const [first, ...others] = names.slice(0, 5).map((name) => findTag(db, name.trim()));
  const selection = withTag(first, data, db);
  if (others.length === 0) return selection;
  const hasAll = `(SELECT COUNT(*) FROM worksTags WHERE worksId = w.id AND tagId IN (SELECT value FROM json_each(@others)))`;
  return {
    ...selection,
    where: `${selection.where} AND ${hasAll} = ${others.length}`,
    values: { ...selection.values, others: JSON.stringify(others) },
  };
}

export function searchWorks(data: RequestData, viewer: Viewer) {
  const selection = { ...selectionOf(data, viewer) };
  const collection = text(data.systemTags);
  if (collection) {
    const isInside = 'EXISTS (SELECT 1 FROM worksTags WHERE worksId = w.id AND tagId = @collection)';
    selection.where = selection.where ? `${selection.where} AND ${isInside}` : isInside;
    selection.values = { ...selection.values, collection: findTag(viewer.service.db, collection) };
  }
  return {
    works: listWorks(viewer, data, { ...selection, unblocked: true, withComments: data.withComments === true }),
  };
}

export const works: Feature = {
  name: 'works',
  tables,
  endpoints: [
    on(
      api.works.works,
      (data, call) => ({ works: listWorks(call, data, { unblocked: true }), events: [] }),
      feedLimits,
    ),

    on(api.followWorks, (data, call) => {
      call.requireUser();
      const from = 'follows AS f CROSS JOIN works AS w ON w.userId = f.followId';
      const works = listWorks(call, data, { from, where: 'f.userId = @viewer', unblocked: true, withComments: true });
      const event = whole(data.page) <= 1 && works.length > 0 && eventRow(call);
      if (event) works.splice(2, 0, event);
      return { works, events: [] };
    }),

    on(api.works.favorites, (data, call) => {
      call.requireUser();
      return { works: listWorks(call, data, { ...favoritesOf(call.userId), withComments: true }), events: [] };
    }),

    on(
      api.works.search,
      (data, call) => {
        const { works } = searchWorks(data, call);
        // Banners, topics and the announcement are only added to the first page of the home feed, never to search
        // results.
        if (data.type !== 'system' || text(data.tags) !== hot || whole(data.page) !== 1 || works.length === 0)
          return { works };
        return { works: [...topRows(call), ...works], promotion: readPromotion(call) };
      },
      feedLimits,
    ),
    on(api.works.searchZhonghua, searchWorks, feedLimits),
    on(api.works.category, (_data, { service }) => listCategories(service)),
    on(api.worksDetail, (data, call) => ({ works: showWorks(call, [whole(data.works_id)])[0] })),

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
        takeBackNotice(call.service, authorId, userId, id);
      }
      return { isDigg, digg: findWorks(call, id).likes };
    }),

    on(api.worksDiggList, (data, call) => {
      const { id } = findWorks(call, data.works_id);
      const query = `SELECT userId AS id FROM worksLikes WHERE worksId = @worksId
                     ORDER BY createdAt DESC, userId LIMIT @limit OFFSET @offset`;
      return { userlists: selectPeople(call, query, { worksId: id, ...page(data) }) };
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
      const { db } = call.service;
      return sql<{ views: number }>(db, 'UPDATE works SET views = views + 1 WHERE id = ? RETURNING views').get(id)!;
    }),

    on(api.events.shareLog, (data, call) => {
      const { id } = findWorks(call, data.works_id);
      const { db } = call.service;
      return sql<{ shares: number }>(db, 'UPDATE works SET shares = shares + 1 WHERE id = ? RETURNING shares').get(id)!;
    }),

    on(api.works.tipUsers, (data, call) => {
      const { id } = findWorks(call, data.works_id);
      const query =
        'SELECT userId AS id FROM tips WHERE worksId = @worksId GROUP BY userId ORDER BY MAX(tips.id) DESC LIMIT 50';
      return { tipUsers: selectPeople(call, query, { worksId: id }) };
    }),

    on(api.works.templates, (data, call) => {
      const { id, userId, templateOption } = findWorks(call, data.works_id);
      const kept = sql<{ template: string }>(
        call.service.db,
        'SELECT template FROM worksTemplates WHERE worksId = ? AND position = ?',
      ).get(id, whole(data.imageIdx));
      const isAllowed = templateOption === 1 || userId === call.userId;
      if (!kept || !isAllowed) throw new Refusal('该作品没有公开模板');
      const ownPaths = uploadsIn(kept.template).filter((path) => call.service.files.ownPath(path, call.userId));
      return { template: readTemplate(kept.template, call), ownPictures: ownPaths.map(call.address) };
    }),

    on(api.works.setPublic, (data, call) => {
      const userId = call.requireUser();
      const { id, isPublic: wasPublic } = findOwnWorks(call, data.works_id);
      const isPublic = data.public === true || data.public === 1;
      sql(call.service.db, 'UPDATE works SET isPublic = ? WHERE id = ?').run(isPublic ? 1 : 0, id);
      // Followers can't see a private work any more, so they are notified as if it had been deleted.
      if (wasPublic && !isPublic) tellFollowers(call.service, userId, 'works-delete', id);
      return { public: isPublic };
    }),

    on(api.worksDelete, (data, call) => {
      const userId = call.requireUser();
      const { id, isPublic } = findOwnWorks(call, data.works_id);
      sql(call.service.db, 'DELETE FROM works WHERE id = ?').run(id);
      if (isPublic) tellFollowers(call.service, userId, 'works-delete', id);
      return { message: '已删除' };
    }),
  ],

  routes: serveWorksPages,
  // `renewVerses` is listed twice on purpose: its data changed after databases had run it once. Databases store how
  // many entries they have run, so removing one would make them skip the next.
  samples: [addSampleWorks, addSampleMedia, redrawPosters, mendStickers, renewVerses, renewVerses],
};
