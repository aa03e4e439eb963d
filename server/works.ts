/**
 * Works as the app gets them. Every list and every single record comes through `showWorks`, which
 * leaves out what this viewer may not see: no other file turns rows of `works` into records.
 */
import { randomBytes } from 'node:crypto';

import type { WorksImage, WorksRecord } from '@/models/records';
import { latestComments } from './comments';
import { Refusal, type RequestData, type Service, type Viewer } from './contracts';
import { sql } from './database';
import { ids, page, text, whole } from './input';
import { listPeople } from './people';

export interface WorksRow {
  id: number;
  hashId: string;
  userId: number;
  createdAt: number;
  title: string;
  description: string;
  isPublic: number;
  featured: number;
  original: number;
  allowShare: number;
  allowTip: number;
  isNFT: number;
  musicId: number | null;
  forwardId: number | null;
  city: string;
  district: string;
  address: string;
  longitude: number | null;
  latitude: number | null;
  views: number;
  shares: number;
  likes: number;
  favorites: number;
  comments: number;
}

interface ImageRow {
  worksId: number;
  image: string;
  width: number;
  height: number;
  video: string | null;
  description: string;
  nftKey: string | null;
}

const resized = (address: string, width: number) =>
  `${address}?x-oss-process=image%2Fresize%2Cw_${width}%2Fquality%2Cq_80`;

function showImage(row: ImageRow, { address }: Viewer): WorksImage {
  const image = address(row.image);
  return {
    image,
    width: row.width,
    height: row.height,
    mediumThumb: resized(image, 800),
    ...(row.video && { video: address(row.video) }),
    ...(row.description && { description: row.description }),
    ...(row.nftKey && { nftKey: row.nftKey }),
  };
}

function groupBy<Row extends { worksId: number }>(rows: Row[]): Map<number, Row[]> {
  const groups = new Map<number, Row[]>();
  for (const row of rows) {
    const group = groups.get(row.worksId);
    if (group) group.push(row);
    else groups.set(row.worksId, [row]);
  }
  return groups;
}

/** The records of these works in this order, without those that the viewer may not see. */
export function showWorks(viewer: Viewer, worksIds: number[]): WorksRecord[] {
  const { db } = viewer.service;
  const wanted = JSON.stringify(worksIds);
  const rows = sql<WorksRow & { isDigg: number; isFavorite: number; isCommented: number }>(
    db,
    `SELECT w.*,
       EXISTS (SELECT 1 FROM worksLikes WHERE worksId = w.id AND userId = @viewer) AS isDigg,
       EXISTS (SELECT 1 FROM worksFavorites WHERE worksId = w.id AND userId = @viewer) AS isFavorite,
       EXISTS (SELECT 1 FROM comments WHERE worksId = w.id AND userId = @viewer) AS isCommented
     FROM json_each(@wanted) AS list JOIN works AS w ON w.id = list.value
     WHERE w.isPublic = 1 OR w.userId = @viewer
     ORDER BY list.key`,
  ).all({ wanted, viewer: viewer.userId });

  const images = groupBy(
    sql<ImageRow>(
      db,
      `SELECT i.* FROM json_each(?) AS list JOIN worksImages AS i ON i.worksId = list.value
       ORDER BY i.worksId, i.position`,
    ).all(wanted),
  );
  const tags = groupBy(
    sql<{ worksId: number; name: string }>(
      db,
      `SELECT t.worksId, tags.name FROM json_each(?) AS list JOIN worksTags AS t ON t.worksId = list.value
       JOIN tags ON tags.id = t.tagId ORDER BY t.worksId, t.position`,
    ).all(wanted),
  );
  const templates = groupBy(
    sql<{ worksId: number; position: number }>(
      db,
      `SELECT t.worksId, t.position FROM json_each(?) AS list JOIN worksTemplates AS t ON t.worksId = list.value
       ORDER BY t.worksId, t.position`,
    ).all(wanted),
  );
  const authorIds = [...new Set(rows.map((row) => row.userId))];
  const authors = new Map(listPeople(viewer, authorIds).map((person) => [person.user_id, person]));
  const newest = latestComments(viewer, worksIds);

  return rows.map((row) => {
    const pictures = (images.get(row.id) ?? []).map((image) => showImage(image, viewer));
    const [first] = pictures;
    const author = authors.get(row.userId)!;
    return {
      id: row.id,
      hash_id: row.hashId,
      thumb: first && resized(first.image, 300),
      mediumThumb: first?.mediumThumb,
      image: first?.image,
      images: pictures,
      width: first?.width,
      height: first?.height,
      digg: row.likes,
      views: row.views,
      shares: row.shares,
      favorites: row.favorites,
      comments: { total: row.comments },
      latestComments: newest.get(row.id) ?? [],
      create_at: row.createdAt,
      user: author,
      status: row.featured,
      tags: (tags.get(row.id) ?? []).map(({ name }) => name),
      public: row.isPublic === 1,
      title: row.title,
      description: row.description,
      original: row.original,
      allowShare: row.allowShare === 1,
      allowTip: row.allowTip === 1,
      templates: (templates.get(row.id) ?? []).map(({ position }) => position),
      city: row.city,
      district: row.district,
      address: row.address,
      ...(row.longitude !== null && { longitude: row.longitude, latitude: row.latitude! }),
      isDigg: row.isDigg === 1,
      isFavorite: row.isFavorite === 1,
      isCommented: row.isCommented === 1,
      hasFollowed: author.hasFollowed,
      isNFT: row.isNFT === 1,
      ...(row.musicId && { music: row.musicId }),
      ...(row.forwardId && { forwardWorks: showForwarded(viewer, row.forwardId) }),
    };
  });
}

/** A repost outlives what it shows: the app then says that it was deleted. */
const showForwarded = (viewer: Viewer, id: number) =>
  showWorks(viewer, [id])[0] ?? ('deleted' as unknown as WorksRecord);

/** The work that a request names; refuses what this viewer may not see as if it weren't there. */
export function findWorks(viewer: Viewer, id: unknown): WorksRow {
  const row = sql<WorksRow>(viewer.service.db, 'SELECT * FROM works WHERE id = ? AND (isPublic = 1 OR userId = ?)').get(
    whole(id),
    viewer.userId,
  );
  if (!row) throw new Refusal('没有找到该内容');
  return row;
}

/** The caller's own work; nobody else changes or deletes it. */
export function findOwnWorks(viewer: Viewer, id: unknown): WorksRow {
  const row = findWorks(viewer, id);
  if (row.userId !== viewer.userId) throw new Refusal('只能修改自己的作品');
  return row;
}

interface Selection {
  /** SQL conditions on the work `w`, and further tables that they need. */
  where: string;
  join?: string;
  order?: string;
  values?: Record<string, unknown>;
  /** Shows the caller's private works instead of everybody's public ones. */
  own?: boolean;
}

const newestFirst = 'w.createdAt DESC, w.id DESC';

/** For feeds: nothing of people whom the viewer has blocked. */
export const unblocked = 'w.userId NOT IN (SELECT blackUserId FROM blacklists WHERE userId = @viewer)';

/**
 * One page of works. A feed that names the works it has shown (`ignoreIds`) gets the next ones
 * whatever its page number says; one that has seen everything begins anew.
 */
export function listWorks(viewer: Viewer, data: RequestData, selection: Selection): WorksRecord[] {
  const { where, join = '', order = newestFirst, values = {}, own = false } = selection;
  const list = sql<{ id: number }>(
    viewer.service.db,
    `SELECT w.id FROM works AS w ${join}
     WHERE ${own ? 'w.isPublic = 0 AND w.userId = @viewer' : 'w.isPublic = 1'}
       AND (@worksType = '' OR w.hasVideo = (@worksType = 'video'))
       AND w.id NOT IN (SELECT value FROM json_each(@shown))
       AND (${where})
     ORDER BY ${order} LIMIT @limit OFFSET @offset`,
  );
  const shown = ids(data.ignoreIds);
  const wanted = page(data);
  const find = (ignored: number[], offset: number) =>
    list
      .all({
        ...values,
        viewer: viewer.userId,
        worksType: text(data.worksType),
        shown: JSON.stringify(ignored),
        limit: wanted.limit,
        offset,
      })
      .map(({ id }) => id);

  const found = find(shown, shown.length > 0 ? 0 : wanted.offset);
  const seenAll = found.length === 0 && shown.length > 0 && wanted.offset === 0;
  return showWorks(viewer, seenAll ? find([], 0) : found);
}

export interface NewWorks {
  userId: number;
  createdAt: number;
  images: { image: string; width: number; height: number; video?: string; description?: string }[];
  title?: string;
  description?: string;
  tags?: string[];
  isPublic?: boolean;
  original?: number;
  featured?: boolean;
  place?: { city: string; district: string; address: string; longitude: number; latitude: number };
}

/** Keeps a new work and answers its id. */
export function addWorks({ db }: Service, works: NewWorks): number {
  const { place } = works;
  return db.transaction(() => {
    const { lastInsertRowid } = sql(
      db,
      `INSERT INTO works (hashId, userId, createdAt, title, description, isPublic, featured, original, hasVideo,
         city, district, address, longitude, latitude)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
    ).run(
      randomBytes(8).toString('hex'),
      works.userId,
      works.createdAt,
      works.title ?? '',
      works.description ?? '',
      works.isPublic === false ? 0 : 1,
      works.featured ? 1 : 0,
      works.original ?? 0,
      works.images.some(({ video }) => video) ? 1 : 0,
      place?.city ?? '',
      place?.district ?? '',
      place?.address ?? '',
      place?.longitude ?? null,
      place?.latitude ?? null,
    );
    const id = Number(lastInsertRowid);
    works.images.forEach(({ image, width, height, video, description }, position) =>
      sql(
        db,
        `INSERT INTO worksImages (worksId, position, image, width, height, video, description)
         VALUES (?, ?, ?, ?, ?, ?, ?)`,
      ).run(id, position, image, width, height, video ?? null, description ?? ''),
    );
    works.tags?.forEach((name, position) => {
      sql(db, 'INSERT OR IGNORE INTO tags (name, createdAt) VALUES (?, ?)').run(name, works.createdAt);
      sql(db, 'INSERT OR IGNORE INTO worksTags SELECT ?, id, ? FROM tags WHERE name = ?').run(id, position, name);
    });
    return id;
  })();
}
