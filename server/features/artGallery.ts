/** The gallery of historical paintings and calligraphy, which users can view and use in their pictures. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { ArtCategory, ArtPhoto, ArtPicture, ArtWork } from '@/api/photos';

import { type Call, type Feature, on, Refusal, type Viewer } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { page, text, whole } from '../input';
import { findVariants } from '../search';

/** A work as stored in `works.json`. File names are relative to `galleryFolder`. */
interface Work extends Omit<ArtWork, 'img_path' | 'collection'> {
  id: string;
  category: string;
  pictures: (Omit<ArtPicture, 'img_path'> & { file: string })[];
  /** No longer appears in lists and search results, but can still be opened, for example from a user's favourites. */
  isRetired?: true;
}

export const galleryFolder = join(__dirname, '../../assets/service/gallery');

interface Gallery {
  categories: ArtCategory[];
  works: Work[];
}

let read: Gallery | undefined;
const everything = (): Gallery => (read ??= JSON.parse(readFileSync(join(galleryFolder, 'works.json'), 'utf8')));

const gallery = (): Gallery => {
  const { categories, works } = everything();
  return { categories, works: works.filter(({ isRetired }) => !isRetired) };
};

const showPicture = ({ address }: Viewer, { file, ...picture }: Work['pictures'][number]): ArtPicture => ({
  ...picture,
  img_path: address(`/gallery/${file}`),
});

const showPhoto = (viewer: Viewer, { id, name, pictures }: Work): ArtPhoto => ({
  id,
  name,
  ...showPicture(viewer, pictures[0]),
});

const showCategory = ({ address }: Viewer, { bann, banns, ...category }: ArtCategory): ArtCategory => ({
  ...category,
  bann: address(`/gallery/${bann}`),
  banns: address(`/gallery/${banns}`),
});

/** The number of works in a category's horizontal strip: a screenful and a few more to scroll to. */
const inStrip = 10;

const showPage = (call: Call, data: object, works: Work[], category?: ArtCategory) => {
  const { limit, offset } = page(data);
  return {
    data: {
      ...(category && { category: showCategory(call, category) }),
      photo_count: works.length,
      photo: works.slice(offset, offset + limit).map((work) => showPhoto(call, work)),
    },
  };
};

/** Converts a word to the shorter form that is used as a tag: "荷花" to "荷", "月亮" to "月". */
const tagOf = (word: string) => word.replace(/^(.)[花树子亮头]$/u, '$1');

/** Returns the works with this tag (`type` "tag"), or those whose description contains all of the words. */
function search(keywords: string, type: unknown): Work[] {
  const { works, categories } = gallery();
  if (type === 'tag') return works.filter(({ tags }) => tags.includes(keywords));
  const words = keywords.split(/[\s#]+/).filter(Boolean);
  const nameOf = new Map(categories.map(({ cid, cname }) => [cid, cname]));
  return works.filter((work) => {
    const about = [
      work.name,
      work.author,
      work.years,
      work.material_quality,
      work.explain,
      nameOf.get(work.category),
      ...work.tags,
    ].join(' ');
    return words.every((word) => about.includes(word) || work.tags.includes(tagOf(word)));
  });
}

/** Returns all tags, sorted by how many works have them. */
function commonTags(): string[] {
  const counts = new Map<string, number>();
  for (const tag of gallery().works.flatMap(({ tags }) => tags)) counts.set(tag, (counts.get(tag) ?? 0) + 1);
  return [...counts].sort((one, other) => other[1] - one[1]).map(([tag]) => tag);
}

function find(id: unknown): Work {
  const work = everything().works.find((each) => each.id === id);
  if (!work) throw new Refusal('没有找到这件作品');
  return work;
}

const isKept = ({ service, userId }: Call, id: string) =>
  sql(service.db, 'SELECT 1 FROM artFavorites WHERE userId = ? AND workId = ?').get(userId, id) !== undefined;

export const artGallery: Feature = {
  name: 'artGallery',
  tables: [
    `CREATE TABLE artFavorites (
       userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
       workId TEXT NOT NULL,
       createdAt INTEGER NOT NULL,
       PRIMARY KEY (userId, workId)
     ) WITHOUT ROWID;`,
  ],
  endpoints: [
    on(api.artPhotos.category, (_data, call) => ({
      data: gallery().categories.map((category) => ({
        category: showCategory(call, category),
        photo: gallery()
          .works.filter((work) => work.category === category.cid)
          .slice(0, inStrip)
          .map((work) => showPhoto(call, work)),
      })),
    })),

    on(api.artPhotos.byPid, (data, call) => {
      const category = gallery().categories.find(({ cid }) => cid === data.category_id);
      if (!category) throw new Refusal('没有找到这个分类');
      return showPage(
        call,
        data,
        gallery().works.filter((work) => work.category === category.cid),
        category,
      );
    }),

    on(api.artPhotos.search, (data, call) => {
      const found = findVariants(text(data.keywords), (keywords) => search(keywords, data.type));
      return showPage(call, data, found);
    }),

    on(api.artPhotos.info, (data, call) => {
      const { id, category, pictures, isRetired, ...work } = find(data.id);
      return {
        data: {
          ...work,
          img_path: pictures.map((picture) => showPicture(call, picture)),
          collection: isKept(call, id),
        },
      };
    }),

    on(api.artPhotos.tagCounts, (data, call) => {
      const { id, tags } = find(data.id);
      const related = tags.flatMap((tag) => {
        const works = search(tag, 'tag');
        const other = works.find((work) => work.id !== id);
        return { tag, photo_count: works.length, ...(other && { photo: showPicture(call, other.pictures[0]) }) };
      });
      return { data: related };
    }),

    on(api.artPhotos.collection, (data, call) => {
      const userId = call.requireUser();
      const { db, now } = call.service;
      const { id } = find(data.id);
      if (whole(data.type) === 2) {
        sql(db, 'DELETE FROM artFavorites WHERE userId = ? AND workId = ?').run(userId, id);
        return { message: '已取消收藏' };
      }
      sql(db, 'INSERT OR IGNORE INTO artFavorites VALUES (?, ?, ?)').run(userId, id, now());
      return { message: '收藏成功' };
    }),

    on(api.artPhotos.hotKeywords, () => ({ data: { hot_words: commonTags().slice(0, 12) } })),
  ],
};
