/**
 * Prepares works for the app. All lists and single works come from `showWorks` or `showFirstPictures`, which leave out
 * what the viewer may not see. No other file may convert rows of `works` to records.
 */
import { randomBytes } from 'node:crypto';

import type { Database } from 'better-sqlite3';

import type { WorksImage, WorksRecord } from '@/api/works';

import { Refusal, type RequestData, type Service, type Viewer } from '../../contracts';
import { smallerCopy } from '../../copies';
import { sql, withList } from '../../database';
import { keepFilesFor } from '../../files';
import { feedLimits, ids, page, text, whole } from '../../input';
import { latestComments, unseenComments } from '../comments/records';
import { templateOf } from '../templates/catalogue';
import { hasBlocked, notBlocked, peopleById } from '../users/records';

/** A row of the table `works`. Booleans are stored as 1 and 0. */
export interface WorksRow {
  id: number;
  hashId: string;
  userId: number;
  createdAt: number;
  title: string;
  description: string;
  /** What the author created: the picture, the text or both. The values are those of `WorksRecord`. */
  original: number;
  isPublic: number;
  featured: number;
  allowShare: number;
  allowTip: number;
  hasVideo: number;
  isNFT: number;
  musicId: number | null;
  /** The catalogue template with which the pictures were made. */
  templateId: number | null;
  /** Who may use the stored templates: 1 everybody, 2 only the author, 0 none are stored. */
  templateOption: number;
  /** The original work, if this one is a repost. */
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

/** The columns that `showWorks` needs. Reading all columns takes twice as long. */
// prettier-ignore
const shownColumns = [
  'id', 'hashId', 'userId', 'createdAt', 'title', 'description', 'original', 'isPublic', 'featured', 'allowShare',
  'allowTip', 'isNFT', 'musicId', 'templateId', 'forwardId', 'city', 'district', 'address', 'longitude', 'latitude',
  'views', 'shares', 'likes', 'favorites', 'comments',
] as const satisfies (keyof WorksRow)[];
type ShownRow = Pick<WorksRow, (typeof shownColumns)[number]>;

interface ImageRow {
  worksId: number;
  image: string;
  width: number;
  height: number;
  video: string | null;
  description: string;
  nftKey: string | null;
}

function showImage(row: ImageRow, { address }: Viewer): WorksImage {
  const image = address(row.image);
  return {
    image,
    width: row.width,
    height: row.height,
    mediumThumb: smallerCopy(image, 800),
    ...(row.video && { video: address(row.video) }),
    ...(row.description && { description: row.description }),
    ...(row.nftKey && { nftKey: row.nftKey, nft: row.nftKey }),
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

/**
 * Returns these works in the same order, without those that the viewer may not see. `withComments` adds the latest
 * comments, which only cards show.
 */
export function showWorks(viewer: Viewer, worksIds: number[], withComments = true): WorksRecord[] {
  const { db } = viewer.service;
  const wanted = JSON.stringify(worksIds);
  const rows = sql<ShownRow & { isDigg: number; isFavorite: number; isCommented: number; unseenComments: number }>(
    db,
    `SELECT ${shownColumns.map((name) => `w.${name}`)},
       EXISTS (SELECT 1 FROM worksLikes WHERE worksId = w.id AND userId = @viewer) AS isDigg,
       EXISTS (SELECT 1 FROM worksFavorites WHERE worksId = w.id AND userId = @viewer) AS isFavorite,
       EXISTS (SELECT 1 FROM comments WHERE worksId = w.id AND userId = @viewer) AS isCommented,
       ${unseenComments(viewer)} AS unseenComments
     FROM json_each(@wanted) AS list CROSS JOIN works AS w ON w.id = list.value
     WHERE w.isPublic = 1 OR w.userId = @viewer
     ORDER BY list.key`,
  ).all({ wanted, viewer: viewer.userId });

  const images = groupBy(
    sql<ImageRow>(
      db,
      `SELECT i.* FROM json_each(?) AS list CROSS JOIN worksImages AS i ON i.worksId = list.value
       ORDER BY i.worksId, i.position`,
    ).all(wanted),
  );
  const tags = groupBy(
    sql<{ worksId: number; name: string }>(
      db,
      `SELECT t.worksId, tags.name FROM json_each(?) AS list CROSS JOIN worksTags AS t ON t.worksId = list.value
       JOIN tags ON tags.id = t.tagId ORDER BY t.worksId, t.position`,
    ).all(wanted),
  );
  const templates = groupBy(
    sql<{ worksId: number; position: number }>(
      db,
      `SELECT t.worksId, t.position FROM json_each(?) AS list CROSS JOIN worksTemplates AS t ON t.worksId = list.value
       JOIN works ON works.id = t.worksId WHERE works.templateOption = 1 OR works.userId = ?
       ORDER BY t.worksId, t.position`,
    ).all(wanted, viewer.userId),
  );
  const authors = peopleById(viewer, [...new Set(rows.map((row) => row.userId))]);
  const newest = withComments ? latestComments(viewer, worksIds) : undefined;
  const passedOn = [...new Set(rows.flatMap(({ forwardId }) => forwardId ?? []))];
  const originals = new Map(
    passedOn.length > 0 ? showWorks(viewer, passedOn, false).map((works) => [works.id, works]) : [],
  );

  return rows.map((row) => {
    // When the original work is deleted, the repost remains, and the app shows that the original was deleted.
    const forwarded = row.forwardId ? (originals.get(row.forwardId) ?? 'deleted') : undefined;
    const own = (images.get(row.id) ?? []).map((image) => showImage(image, viewer));
    // Reposts have no pictures of their own, so lists show those of the original.
    const pictures = own.length === 0 && typeof forwarded === 'object' ? (forwarded.images ?? []) : own;
    const [first] = pictures;
    const author = authors.get(row.userId)!;
    // Spread fields come last for speed: V8 needs about a microsecond for each field that is written after a spread,
    // and feeds contain many works.
    return {
      id: row.id,
      hash_id: row.hashId,
      title: row.title,
      description: row.description,
      original: row.original,
      thumb: first && smallerCopy(first.image, 300),
      mediumThumb: first?.mediumThumb,
      image: first?.image,
      images: pictures,
      width: first?.width,
      height: first?.height,
      digg: row.likes,
      comments: { total: row.comments - row.unseenComments },
      latestComments: newest?.get(row.id),
      create_at: row.createdAt,
      user: author,
      status: row.featured,
      tags: (tags.get(row.id) ?? []).map(({ name }) => name),
      public: row.isPublic === 1,
      // The author of the original also decides whether the pictures of its reposts may be saved.
      allowShare: typeof forwarded === 'object' ? forwarded.allowShare : row.allowShare === 1,
      allowTip: row.allowTip === 1,
      templates: templates.get(row.id)?.map(({ position }) => position) ?? templateOf(row.templateId ?? 0)?.id ?? [],
      isDigg: row.isDigg === 1,
      isFavorite: row.isFavorite === 1,
      isCommented: row.isCommented === 1,
      hasFollowed: author.hasFollowed,
      isNFT: row.isNFT === 1,
      city: row.city,
      district: row.district,
      address: row.address,
      views: row.views,
      shares: row.shares,
      favorites: row.favorites,
      ...(row.longitude !== null && { longitude: row.longitude, latitude: row.latitude! }),
      ...(row.musicId && { music: row.musicId }),
      ...(forwarded && { forwardWorks: forwarded }),
    };
  });
}

/** Returns public works with only their title and first picture, which is all that small previews show. */
export function showFirstPictures(viewer: Viewer, worksIds: number[]): Map<number, WorksRecord> {
  const rows = sql<ImageRow & { id: number; title: string }>(
    viewer.service.db,
    `SELECT w.id, w.title, i.* FROM json_each(?) AS list CROSS JOIN works AS w ON w.id = list.value
       JOIN works AS shown ON shown.id = ifnull(w.forwardId, w.id)
       JOIN worksImages AS i ON i.worksId = shown.id AND i.position = 0
     WHERE w.isPublic = 1 AND shown.isPublic = 1`,
  ).all(JSON.stringify(worksIds));
  return new Map(
    rows.map((row) => {
      const { id, title } = row;
      const picture = showImage(row, viewer);
      return [id, { id, title, image: picture.image, mediumThumb: picture.mediumThumb, images: [picture] }];
    }),
  );
}

/** Returns the work with this id. Works that the viewer may not see are refused like works that don't exist. */
export function findWorks(viewer: Viewer, id: unknown): WorksRow {
  const row = sql<WorksRow>(viewer.service.db, 'SELECT * FROM works WHERE id = ? AND (isPublic = 1 OR userId = ?)').get(
    whole(id),
    viewer.userId,
  );
  if (!row) throw new Refusal('没有找到该内容');
  return row;
}

/** Returns a work for editing or deleting. Throws a refusal unless the viewer is its author. */
export function findOwnWorks(viewer: Viewer, id: unknown): WorksRow {
  const row = findWorks(viewer, id);
  if (row.userId !== viewer.userId) throw new Refusal('只能修改自己的作品');
  return row;
}

/**
 * Returns SQL for the end of a WHERE clause that excludes works `w` by users whom the viewer has blocked, and reposts of
 * such works. Empty if the viewer hasn't blocked anybody. The query needs the parameter `@viewer`.
 */
export const andNotBlocked = (viewer: Viewer): string =>
  hasBlocked(viewer)
    ? `AND ${notBlocked('w.userId')} AND (w.forwardId IS NULL
       OR ${notBlocked('ifnull((SELECT userId FROM works AS original WHERE original.id = w.forwardId), 0)')})`
    : '';

export interface Selection {
  /**
   * The FROM clause, in which `works` has the alias `w`. If the query should start from another table, put that table
   * first and use CROSS JOIN, which makes SQLite keep this order.
   */
  from?: string;
  /** SQL conditions. Their parameters are in `values`. */
  where?: string;
  /** The ORDER BY clause. It should match an index, so that a page loads equally fast however many works there are. */
  order?: string;
  values?: Record<string, unknown>;
  /**
   * Stricter sets of parameters, which are tried first because they are faster. The first one that fills the page is
   * used.
   */
  narrower?: Record<string, unknown>[];
  /** Lists the viewer's private works instead of public ones. */
  own?: boolean;
  /** Excludes works by users whom the viewer has blocked, and reposts of them. For all but the viewer's own lists. */
  unblocked?: boolean;
  /** Adds the latest comments, which cards show. */
  withComments?: boolean;
}

/** Selects a user's favourite works, most recently added first. */
export const favoritesOf = (userId: number): Selection => ({
  from: 'worksFavorites AS f CROSS JOIN works AS w ON w.id = f.worksId',
  where: 'f.userId = @keeper',
  order: 'f.createdAt DESC, f.worksId DESC',
  values: { keeper: userId },
});

/**
 * Returns one page of works. If the request lists the works that a feed has already shown (`ignoreIds`), the next ones
 * are returned regardless of the page number. Once the user has seen all works, the feed starts again from the
 * beginning.
 */
export function listWorks(viewer: Viewer, data: RequestData, selection: Selection): WorksRecord[] {
  const {
    from = 'works AS w',
    where,
    order = 'w.createdAt DESC, w.id DESC',
    values,
    narrower = [],
    own,
    unblocked,
    withComments = false,
  } = selection;
  const shown = new Set(ids(data.ignoreIds, feedLimits.list));
  const worksType = text(data.worksType);
  const conditions = [
    own ? 'w.isPublic = 0 AND w.userId = @viewer' : 'w.isPublic = 1',
    where,
    worksType && `w.hasVideo = ${worksType === 'video' ? 1 : 0}`,
    shown.size > 0 && 'NOT isListed(w.id)',
  ];
  const query = sql<{ id: number }>(
    viewer.service.db,
    `SELECT w.id FROM ${from} WHERE ${conditions.filter(Boolean).join(' AND ')} ${unblocked ? andNotBlocked(viewer) : ''}
     ORDER BY ${order} LIMIT @limit OFFSET @offset`,
  );
  function find(ignored: Set<number>, wanted: { limit: number; offset: number }): number[] {
    let rows: { id: number }[] = [];
    for (const fewer of [...narrower, {}]) {
      rows = withList(ignored, () => query.all({ ...values, ...fewer, viewer: viewer.userId, ...wanted }));
      if (rows.length === wanted.limit) break;
    }
    return rows.map(({ id }) => id);
  }

  const wanted = page(data);
  if (shown.size === 0) return showWorks(viewer, find(shown, wanted), withComments);
  const found = find(shown, { ...wanted, offset: 0 });
  const seenAll = found.length === 0 && wanted.offset === 0;
  return showWorks(viewer, seenAll ? find(new Set(), wanted) : found, withComments);
}

/** A new work. Missing fields get the defaults of the table's columns. */
export interface NewWorks extends Partial<Omit<WorksRow, 'id' | 'hashId' | 'hasVideo' | 'isNFT'>> {
  userId: number;
  createdAt: number;
  images: NewImage[];
  tags?: string[];
  /** The templates from which the pictures were made. `position` is the index of the picture. */
  templates?: { position: number; template: string }[];
}

interface NewImage {
  image: string;
  width: number;
  height: number;
  video?: string;
  description?: string;
  /** `nftKey` and `fingerprint` are set if the picture's provenance is recorded. */
  nftKey?: string;
  fingerprint?: string;
}

/**
 * Inserts or updates a row and returns the work's id. Undefined fields are skipped. The column names come from this
 * service's code, never from a request.
 */
function writeRow(db: Database, row: Partial<WorksRow>, earlierId?: number): number {
  const names = Object.entries(row).flatMap(([name, value]) => (value === undefined ? [] : name));
  if (earlierId) {
    const changes = names.map((name) => `${name} = @${name}`);
    sql(db, `UPDATE works SET ${changes} WHERE id = @earlierId`).run({ ...row, earlierId });
    return earlierId;
  }
  const values = names.map((name) => `@${name}`);
  return Number(sql(db, `INSERT INTO works (${names}) VALUES (${values})`).run(row).lastInsertRowid);
}

/**
 * Stores a work and returns its id. With `earlierId` it replaces an existing work, which keeps its date of publication.
 */
export function addWorks({ db }: Service, works: NewWorks, earlierId?: number): number {
  const { images, tags, templates, createdAt, ...columns } = works;
  for (const table of ['worksImages', 'worksTags', 'worksTemplates']) {
    sql(db, `DELETE FROM ${table} WHERE worksId = ?`).run(earlierId ?? 0);
  }
  const id = writeRow(
    db,
    {
      ...columns,
      hasVideo: images.some(({ video }) => video) ? 1 : 0,
      isNFT: images.some(({ nftKey }) => nftKey) ? 1 : 0,
      ...(!earlierId && { createdAt, hashId: randomBytes(8).toString('hex') }),
    },
    earlierId,
  );
  images.forEach(({ image, width, height, video, description, nftKey, fingerprint }, position) =>
    sql(db, 'INSERT INTO worksImages VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)').run(
      id,
      position,
      image,
      width,
      height,
      video ?? null,
      description ?? '',
      nftKey ?? null,
      fingerprint ?? null,
    ),
  );
  tags?.forEach((name, position) => {
    sql(db, 'INSERT OR IGNORE INTO tags (name, createdAt) VALUES (?, ?)').run(name, createdAt);
    sql(db, 'INSERT OR IGNORE INTO worksTags SELECT ?, id, ? FROM tags WHERE name = ?').run(id, position, name);
  });
  for (const { position, template } of templates ?? []) {
    sql(db, 'INSERT OR REPLACE INTO worksTemplates VALUES (?, ?, ?)').run(id, position, template);
  }
  keepFilesFor(db, { table: 'works', id, userId: works.userId }, pathsOf(works));
  return id;
}

const uploadedPath = /(?<=")\/uploads\/[\w/.]+(?=")/g;

export const uploadsIn = (template: string): string[] => template.match(uploadedPath) ?? [];

/** Returns the paths of all uploads that a work needs, including those in its templates. */
export const pathsOf = ({ images, templates = [] }: Pick<NewWorks, 'images' | 'templates'>): string[] => [
  ...images.flatMap(({ image, video }) => (video ? [image, video] : [image])),
  ...templates.flatMap(({ template }) => uploadsIn(template)),
];
