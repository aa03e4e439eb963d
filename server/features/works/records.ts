/**
 * Works as the app gets them. Every list and every single record comes through `showWorks`, which
 * leaves out what this viewer may not see: no other file turns rows of `works` into records.
 */
import { randomBytes } from 'node:crypto';

import type { Database } from 'better-sqlite3';

import type { WorksImage, WorksRecord } from '@/api/works';

import { Refusal, type RequestData, type Service, type Viewer } from '../../contracts';
import { smallerCopy } from '../../copies';
import { sql, withList } from '../../database';
import { keepFilesFor } from '../../files';
import { feedLimits, ids, page, text, whole } from '../../input';
import { latestComments } from '../comments/records';
import { templateOf } from '../templates/catalogue';
import { hasBlocked, notBlocked, peopleById } from '../users/records';

/** Yes and no are 1 and 0. */
export interface WorksRow {
  id: number;
  hashId: string;
  userId: number;
  createdAt: number;
  title: string;
  description: string;
  /** As `WorksRecord` has it. */
  original: number;
  isPublic: number;
  featured: number;
  allowShare: number;
  allowTip: number;
  hasVideo: number;
  isNFT: number;
  musicId: number | null;
  /** The catalogue's template that the pictures were made with. */
  templateId: number | null;
  /** Who may use the templates: 1 everybody, 2 the author. */
  templateOption: number;
  /** The work that this one reposts. */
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

/** What `showWorks` reads of it; to read every column takes twice as long. */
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

/** The records of these works in this order, without those that the viewer may not see. Tiles need no comments. */
export function showWorks(viewer: Viewer, worksIds: number[], withComments = true): WorksRecord[] {
  const { db } = viewer.service;
  const wanted = JSON.stringify(worksIds);
  const rows = sql<ShownRow & { isDigg: number; isFavorite: number; isCommented: number }>(
    db,
    `SELECT ${shownColumns.map((name) => `w.${name}`)},
       EXISTS (SELECT 1 FROM worksLikes WHERE worksId = w.id AND userId = @viewer) AS isDigg,
       EXISTS (SELECT 1 FROM worksFavorites WHERE worksId = w.id AND userId = @viewer) AS isFavorite,
       EXISTS (SELECT 1 FROM comments WHERE worksId = w.id AND userId = @viewer) AS isCommented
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
    // A repost outlives what it shows: the app then says that it was deleted.
    const forwarded = row.forwardId ? (originals.get(row.forwardId) ?? 'deleted') : undefined;
    const own = (images.get(row.id) ?? []).map((image) => showImage(image, viewer));
    // A repost has none of its own: lists show what it passes on.
    const pictures = own.length === 0 && typeof forwarded === 'object' ? (forwarded.images ?? []) : own;
    const [first] = pictures;
    const author = authors.get(row.userId)!;
    // What is spread in comes last: fields behind it take a microsecond each, and feeds have many.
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
      comments: { total: row.comments },
      latestComments: newest?.get(row.id),
      create_at: row.createdAt,
      user: author,
      status: row.featured,
      tags: (tags.get(row.id) ?? []).map(({ name }) => name),
      public: row.isPublic === 1,
      allowShare: row.allowShare === 1,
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

/** Public works as small lists draw them: the title, and the first picture. */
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

export interface Selection {
  /** Tables with the works as `w`. Where another table leads, it comes first and is joined by CROSS JOIN. */
  from?: string;
  /** SQL conditions, whose values stand in `values`. */
  where?: string;
  /** Follows an index, so that a page costs the same however many works there are. */
  order?: string;
  values?: Record<string, unknown>;
  /** Values instead of some of those, which find the first works alone, but sooner. The first that fill the page are enough. */
  narrower?: Record<string, unknown>[];
  /** Shows the caller's private works instead of everybody's public ones. */
  own?: boolean;
  /** For feeds: nothing of people whom the viewer has blocked. */
  unblocked?: boolean;
  /** For cards, which show the latest. */
  withComments?: boolean;
}

/** What a person keeps, the latest first. */
export const favoritesOf = (userId: number): Selection => ({
  from: 'worksFavorites AS f CROSS JOIN works AS w ON w.id = f.worksId',
  where: 'f.userId = @keeper',
  order: 'f.createdAt DESC, f.worksId DESC',
  values: { keeper: userId },
});

/**
 * One page of works. A feed that names the works it has shown (`ignoreIds`) gets the next ones
 * whatever its page number says; one that has seen everything begins anew.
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
    unblocked && hasBlocked(viewer) && notBlocked('w.userId'),
    shown.size > 0 && 'NOT isListed(w.id)',
  ];
  const query = sql<{ id: number }>(
    viewer.service.db,
    `SELECT w.id FROM ${from} WHERE ${conditions.filter(Boolean).join(' AND ')}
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

/** What is left out stays as the table has it for new works. */
export interface NewWorks extends Partial<Omit<WorksRow, 'id' | 'hashId' | 'hasVideo' | 'isNFT'>> {
  userId: number;
  createdAt: number;
  images: NewImage[];
  tags?: string[];
  /** What the pictures were made of, by their places. */
  templates?: { position: number; template: string }[];
}

interface NewImage {
  image: string;
  width: number;
  height: number;
  video?: string;
  description?: string;
  /** Both are there when the picture is minted. */
  nftKey?: string;
  fingerprint?: string;
}

/** Writes the columns that are given; their names come from our own code. Answers the work's id. */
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

/** Keeps a new work and answers its id. With the id of an earlier one it takes that one's place, but for its age. */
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

/** What a work shows and what its templates are made of. */
export const pathsOf = ({ images, templates = [] }: Pick<NewWorks, 'images' | 'templates'>): string[] => [
  ...images.flatMap(({ image, video }) => (video ? [image, video] : [image])),
  ...templates.flatMap(({ template }) => uploadsIn(template)),
];
