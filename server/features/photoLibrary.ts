/** The photo library, from which users choose photos for their pictures. */
import { createHash } from 'node:crypto';
import { statSync } from 'node:fs';
import { join } from 'node:path';

import type { LibraryCategory, LibraryPhoto } from '@/api/photos';

import { type Call, type Feature, on, Refusal, type RequestData, type Service, type Viewer } from '../contracts';
import { smallerCopy } from '../copies';
import { sql } from '../database';
import { api } from '../endpoints';
import { page, text } from '../input';
import { listGrounds, listPhotos, photosFolder, type SamplePhoto } from '../samples/pictures';
import { findVariants } from '../search';
import { tagsOfPhoto } from './sentences/knownPhotos';
import { findSentences } from './sentences/library';

/** Maps words in a sentence to the tags of photos that suit it. */
const subjects: [tag: string, words: RegExp][] = [
  ['海边', /[海浪潮岛帆]/],
  ['夜色', /[夜月星灯]/],
  ['雪山', /[雪峰岳冰]/],
  ['花草', /[花草叶柳荷梅桃兰竹菊]/],
  ['风景', /[山水江湖云林]/],
  ['城市', /[城楼街路巷]/],
  ['美食', /[酒茶饭食]/],
  ['读书', /[书诗笔墨]/],
  ['早安', /[晨晓朝日]/],
];

function tagsOf(sentence: { content?: unknown; tags?: unknown }, { db }: Service): string[] {
  const content = text(sentence.content);
  const known = sql<{ tags: string }>(db, 'SELECT tags FROM sentences WHERE content = ?').get(content);
  const named = subjects.flatMap(([tag, words]) => (words.test(content) ? [tag] : []));
  return [...new Set([...text(sentence.tags).split(/[,，\s]+/), ...named, ...(known?.tags.split(',') ?? [])])].filter(
    Boolean,
  );
}

const listAll = () => [...listPhotos(), ...listGrounds()];

const seasons = ['春天', '夏天', '秋天', '冬天'];

/**
 * Rates how well a photo suits a sentence. Earlier tags count more. Photos of another season than the sentence get -1.
 */
function fitOf(photo: SamplePhoto, tags: string[]): number {
  const shown = tagsOfPhoto(photo);
  const [wanted, seen] = [tags, shown.map(({ tag_name }) => tag_name)].map((all) =>
    seasons.filter((season) => all.includes(season)),
  );
  if (wanted.length > 0 && seen.length > 0 && !seen.some((season) => wanted.includes(season))) return -1;
  return shown.reduce((sum, { tag_name, tag_confidence }) => {
    const index = tags.indexOf(tag_name);
    return index < 0 ? sum : sum + tag_confidence / (index + 1);
  }, 0);
}

/**
 * Sorts photos by how well they suit a sentence. Photos with the same rating are in pseudorandom order, which differs
 * for each sentence.
 */
function photosFor(content: string, tags: string[], photos = listPhotos()): SamplePhoto[] {
  const order = (file: string) =>
    createHash('sha1')
      .update(content + file)
      .digest('hex');
  return photos
    .map((photo) => ({ photo, fit: fitOf(photo, tags), order: order(photo.file) }))
    .sort((one, other) => other.fit - one.fit || one.order.localeCompare(other.order))
    .map(({ photo }) => photo);
}

export function showPhoto({ file, width, height }: SamplePhoto, { address }: Pick<Viewer, 'address'>): LibraryPhoto {
  const image = address(`/samples/photos/${file}`);
  return {
    id: file,
    image,
    imageMedium: smallerCopy(image, 750),
    imageThumb: smallerCopy(image, 375),
    width,
    height,
    filesize: statSync(join(photosFolder, file)).size,
  };
}

/** The first category. It contains all photos, sorted differently. */
const hot = '热门';

/** Returns the categories, those with the most photos first. */
function listCategories(): LibraryCategory[] {
  const counts = new Map<string, number>();
  for (const name of listAll().flatMap(({ categories }) => categories)) counts.set(name, (counts.get(name) ?? 0) + 1);
  const names = [...counts].sort((one, other) => other[1] - one[1]).map(([name]) => name);
  return [hot, ...names].map((name, index) => ({ id: index + 1, name, display_name: name }));
}

/**
 * Returns the photos with this tag or category. If there are none, returns photos whose description contains all of the
 * words.
 */
export const findPhotos = (typed: string, photos = listAll()): SamplePhoto[] =>
  findVariants(typed, (variant) => findAmong(photos, variant));

function findAmong(photos: SamplePhoto[], typed: string): SamplePhoto[] {
  const tagged = photos.filter(({ tags, categories }) => tags.includes(typed) || categories.includes(typed));
  if (tagged.length > 0) return tagged;
  const words = typed.split(/[\s#]+/).filter(Boolean);
  return photos.filter(({ title, tags, categories, shows }) => {
    const about = [title, ...tags, ...categories, ...shows].join(' ');
    return words.every((word) => about.includes(word));
  });
}

/** Returns photos that suit a sentence, or that match a tag, a category or search terms, depending on the request. */
function answerPhotos(data: RequestData, call: Call) {
  const tag = text(data.tag);
  if (tag === 'category') return { photos: [], category: listCategories() };
  const sentence = data.sentence && typeof data.sentence === 'object' ? data.sentence : {};
  const tags = tagsOf(sentence, call.service);
  const isSearch = tag !== '' && tag !== hot;
  const photos = photosFor(text(sentence.content), tags, isSearch ? listAll() : undefined);
  const { limit, offset } = page(data);
  return {
    photos: (isSearch ? findPhotos(tag, photos) : photos)
      .slice(offset, offset + limit)
      .map((photo) => showPhoto(photo, call)),
    mainTags: tags.slice(0, 1),
    subTags: tags.slice(1),
    hotTags: ['风景', '花草', '夜色', '旅行'],
  };
}

function findPhoto(id: unknown): SamplePhoto {
  const photo = listAll().find(({ file }) => file === id);
  if (!photo) throw new Refusal('没有找到这张图片');
  return photo;
}

/** Returns sentences that suit what the photo shows. */
function sentencesFor(photo: SamplePhoto, call: Call) {
  const tags = tagsOfPhoto(photo).map(({ tag_name: tag, tag_confidence: weight }) => ({ tag, weight }));
  return findSentences(call, { tags, keyword: '', versesOnly: true, limit: 6, offset: 0 });
}

export const photoLibrary: Feature = {
  name: 'photoLibrary',
  tables: [
    `CREATE TABLE photoFavorites (
       userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
       photoId TEXT NOT NULL,
       createdAt INTEGER NOT NULL,
       PRIMARY KEY (userId, photoId)
     ) WITHOUT ROWID;
     CREATE INDEX photoFavoritesByTime ON photoFavorites (userId, createdAt);`,
  ],
  endpoints: [
    on(api.getPhotoLibrary, answerPhotos),

    on(api.getPhotoDetail, (data, call) => {
      const photo = findPhoto(data.photo_id);
      const related = photo.categories.map((category) => {
        const photos = findPhotos(category);
        const [other = photo] = photos.filter(({ file }) => file !== photo.file);
        return [category, { totalRecords: photos.length, image: showPhoto(other, call).imageThumb }];
      });
      const kept = sql(call.service.db, 'SELECT 1 FROM photoFavorites WHERE userId = ? AND photoId = ?');
      return {
        tags: Object.fromEntries(related),
        sentences: sentencesFor(photo, call),
        isFavorite: kept.get(call.userId, photo.file) !== undefined,
      };
    }),

    on(api.photos.favorites, (data, call) => {
      const photos = new Map(listAll().map((photo) => [photo.file, photo]));
      const kept = sql<{ photoId: string }>(
        call.service.db,
        'SELECT photoId FROM photoFavorites WHERE userId = @userId ORDER BY createdAt DESC, photoId LIMIT @limit OFFSET @offset',
      ).all({ userId: call.requireUser(), ...page(data) });
      return {
        photos: kept.flatMap(({ photoId }) => {
          const photo = photos.get(photoId);
          return photo ? [{ ...showPhoto(photo, call), isFavorite: true }] : [];
        }),
      };
    }),
    on(api.photos.addFavorite, (data, call) => {
      const { db, now } = call.service;
      sql(db, 'INSERT OR IGNORE INTO photoFavorites VALUES (?, ?, ?)').run(
        call.requireUser(),
        findPhoto(data.photo_id).file,
        now(),
      );
      return { message: '收藏成功' };
    }),
    on(api.photos.removeFavorite, (data, call) => {
      const remove = sql(call.service.db, 'DELETE FROM photoFavorites WHERE userId = ? AND photoId = ?');
      remove.run(call.requireUser(), text(data.photo_id));
      return { message: '已取消收藏' };
    }),
  ],
};
