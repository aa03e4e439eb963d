/** Background music for works: the library, its categories and the user's favourites. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { type Call, type Feature, on, Refusal } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { page, text, whole } from '../input';
import { servePictures } from '../pictures';
import { simplified } from '../search';

const tables = `
  CREATE TABLE IF NOT EXISTS mediaFavorites (
    userId INTEGER NOT NULL,
    mediaId INTEGER NOT NULL,
    createdAt INTEGER NOT NULL,
    PRIMARY KEY (userId, mediaId)
  ) WITHOUT ROWID;`;

interface Track {
  id: number;
  /** The name of the audio file and of the cover picture, without the extension. */
  name: string;
  title: string;
  /** The tags of the track, separated by spaces. */
  tags: string;
  /** The duration of the track, in seconds. */
  duration: number;
}

const prefix = '/music/';
const folder = join(__dirname, '../../assets/service/music');
/** `scripts/music` generates this list together with the audio files. */
const tracks: Track[] = JSON.parse(readFileSync(join(folder, 'tracks.json'), 'utf8'));

const categories = [
  ['guqin', '古琴'],
  ['flute', '竹笛'],
  ['piano', '钢琴'],
  ['water', '听水'],
  ['night', '夜晚'],
  ['spring', '轻快'],
  ['song', '旧曲'],
];

function findTrack(id: number): Track {
  const track = tracks.find((each) => each.id === id);
  if (!track) throw new Refusal('没有找到该音乐');
  return track;
}

/** Returns the ids of the user's favourite tracks, most recently added first. */
const favoritesOf = ({ service, userId }: Call) =>
  sql<{ mediaId: number }>(
    service.db,
    'SELECT mediaId FROM mediaFavorites WHERE userId = ? ORDER BY createdAt DESC, mediaId',
  )
    .all(userId)
    .map(({ mediaId }) => mediaId);

function show(list: Track[], call: Call) {
  const favorites = favoritesOf(call);
  return list.map(({ id, name, title, tags, duration }) => ({
    id,
    title,
    tags,
    duration,
    icon: call.address(`${prefix}${name}.png`),
    file_path: call.address(`${prefix}${name}.mp3`),
    is_favorite: favorites.includes(id),
  }));
}

function pageOf(list: Track[], data: object) {
  const { offset, limit } = page(data);
  return list.slice(offset, offset + limit);
}

export const media: Feature = {
  name: 'media',
  tables: [
    tables,
    `DELETE FROM mediaFavorites WHERE userId NOT IN (SELECT id FROM users);
     CREATE TRIGGER mediaFavoritesRemoved AFTER DELETE ON users
       BEGIN DELETE FROM mediaFavorites WHERE userId = old.id; END;`,
  ],
  endpoints: [
    on(api.medias.categories, (_data, { address }) => ({
      data: categories.map(([icon, name], index) => ({
        id: index + 1,
        category_name: name,
        category_icon: address(`${prefix}categories/${icon}.png`),
        category_tags: name,
      })),
    })),

    on(api.medias.search, (data, call) => {
      const tag = text(data.tags);
      const keywords = simplified(text(data.keywords)).toLowerCase();
      const found = tracks.filter(
        ({ title, tags }) =>
          (!tag || tags.split(' ').includes(tag)) && `${title} ${tags}`.toLowerCase().includes(keywords),
      );
      return { data: show(pageOf(found, data), call) };
    }),

    on(api.medias.myFavorite, (data, call) => {
      call.requireUser();
      return { data: show(pageOf(favoritesOf(call).map(findTrack), data), call) };
    }),

    on(api.medias.favorite, (data, { service, requireUser }) => {
      const userId = requireUser();
      const { id } = findTrack(whole(data.medias_id));
      if (whole(data.type) === 2) {
        sql(service.db, 'DELETE FROM mediaFavorites WHERE userId = ? AND mediaId = ?').run(userId, id);
      } else {
        sql(service.db, 'INSERT OR IGNORE INTO mediaFavorites VALUES (?, ?, ?)').run(userId, id, service.now());
      }
      return {};
    }),

    on(api.medias.detail, (data, call) => ({ data: show([findTrack(whole(data.medias_id))], call)[0] })),
  ],
  routes(app, { dataFolder }) {
    servePictures(app, { prefix, folder, copies: join(dataFolder, 'copies'), fixed: false });
  },
};
