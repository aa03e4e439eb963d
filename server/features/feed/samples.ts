/** Works for the gallery: wallpapers for phones, and portraits that two people wear. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { drawAvatar, type Look } from '../../samples/avatars';
import { people } from '../../samples/people';
import { addWorks } from '../works/records';

const tagOf = ({ db, now }: Service, name: string) => {
  sql(db, 'INSERT OR IGNORE INTO tags (name, createdAt) VALUES (?, ?)').run(name, now());
  return sql<{ id: number }>(db, 'SELECT id FROM tags WHERE name = ?').get(name)!.id;
};

/** Upright pictures fill the screen of a phone. */
function nameWallpapers(service: Service) {
  sql(
    service.db,
    `INSERT OR IGNORE INTO worksTags (worksId, tagId, position)
     SELECT w.id, ?, 50 FROM works AS w JOIN worksImages AS i ON i.worksId = w.id AND i.position = 0
     WHERE w.isPublic = 1 AND i.height >= 1.3 * i.width AND w.id % 2 = 0`,
  ).run(tagOf(service, '手机壁纸'));
}

const pairs: [title: string, ground: Look['ground'], one: number, other: number][] = [
  ['晚风与你', ['#f6c9a8', '#e88f7b'], 0, 5],
  ['一屋两人', ['#cfe8cf', '#7fb685'], 4, 3],
  ['海盐汽水', ['#a9def9', '#4ea5d9'], 8, 10],
  ['月亮邮局', ['#5b6c9d', '#293462'], 6, 1],
  ['桃花笺', ['#fbd3df', '#e68aa6'], 11, 9],
];

async function addPortraits(service: Service) {
  for (const [place, [title, ground, ...wearers]] of pairs.entries()) {
    const userId = wearers[0] + 1;
    const images = [];
    for (const wearer of wearers) {
      const picture = await drawAvatar({ ...people[wearer].look, ground });
      images.push({ image: await service.files.save(picture, { userId, scene: 'works' }), width: 400, height: 400 });
    }
    const createdAt = service.now() - (50 + place) * 86400;
    addWorks(service, { userId, createdAt, images, title, description: '情侣头像，一人一张。', tags: ['头像', '情侣头像'] });
  }
}

export async function addGalleryWorks(service: Service) {
  nameWallpapers(service);
  await addPortraits(service);
}
