/** Sample works for the picture gallery: phone wallpapers, and matching avatars for couples. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { drawAvatar, type Look } from '../../samples/avatars';
import { people } from '../../samples/people';
import { listIllustrations, listPhotos, type SamplePhoto } from '../../samples/pictures';
import { SampleRandom } from '../../samples/random';
import { idsOfEverybody } from '../accounts/samples';
import { addWorks, type NewWorks } from '../works/records';
import { onDrawings } from '../works/sampleRemarks';
import { addEchoes } from '../works/samples';

const tagOf = ({ db, now }: Service, name: string) => {
  sql(db, 'INSERT OR IGNORE INTO tags (name, createdAt) VALUES (?, ?)').run(name, now());
  return sql<{ id: number }>(db, 'SELECT id FROM tags WHERE name = ?').get(name)!.id;
};

/** Adds the tag 手机壁纸 (wallpaper) to half of the works in portrait format. */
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
  for (const [index, [title, ground, ...wearers]] of pairs.entries()) {
    const userId = wearers[0] + 1;
    const images = [];
    for (const wearer of wearers) {
      const picture = await drawAvatar({ ...people[wearer].look, ground });
      images.push({ image: (await service.files.save(picture))({ userId, scene: 'works' }), width: 400, height: 400 });
    }
    const createdAt = service.now() - (50 + index) * 86400;
    addWorks(service, {
      userId,
      createdAt,
      images,
      title,
      description: '情侣头像，一人一张。',
      tags: ['头像', '情侣头像'],
    });
  }
}

export async function addGalleryWorks(service: Service) {
  nameWallpapers(service);
  await addPortraits(service);
}

/** Corrects the tag 城市 (city) of wallpapers. It was based on the verse, but users expect photos of streets. */
function sortCityWallpapers(service: Service) {
  const { db } = service;
  const tags = { wallpaper: tagOf(service, '手机壁纸'), city: tagOf(service, '城市') };
  const made = sql<{ id: number }>(db, 'SELECT worksId AS id FROM worksImages WHERE image = ?');
  const add = sql(
    db,
    'INSERT OR IGNORE INTO worksTags (worksId, tagId, position) VALUES (@id, @wallpaper, 50), (@id, @city, 51)',
  );
  const remove = sql(
    db,
    `DELETE FROM worksTags WHERE worksId = @id AND tagId = @wallpaper
       AND EXISTS (SELECT 1 FROM worksTags WHERE worksId = @id AND tagId = @city)`,
  );
  for (const { file, width, height, categories } of listPhotos()) {
    if (height < 1.3 * width) continue;
    const change = categories.includes('街巷') ? add : remove;
    for (const { id } of made.all(`/samples/works/${file}`)) change.run({ id, ...tags });
  }
}

const day = 86400;

/** Adds drawn wallpapers and cartoons, and comments and likes for these and for the avatars of couples. */
export function addIllustrations(service: Service) {
  sortCityWallpapers(service);
  const { db } = service;
  const now = service.now();
  const random = new SampleRandom(22);
  const authors = idsOfEverybody(service).filter((id) => id !== undefined);
  for (const [index, { file, title, width, height, tags }] of listIllustrations().entries()) {
    const works: NewWorks = {
      userId: authors[(5 * index + 3) % authors.length],
      createdAt: now - (12 + index) * day - random.below(day),
      images: [{ image: `/samples/illustrations/${file}`, width, height }],
      title,
      tags,
      original: 2,
      isPublic: 1,
    };
    addEchoes(service, addWorks(service, works), works, now, random, onDrawings);
  }

  const unseen = sql<{ id: number; userId: number; createdAt: number }>(
    db,
    `SELECT w.id, w.userId, w.createdAt FROM tags CROSS JOIN worksTags AS t ON t.tagId = tags.id CROSS JOIN works AS w ON w.id = t.worksId
     WHERE tags.name = '情侣头像' AND w.isPublic = 1 AND w.likes = 0`,
  );
  for (const { id, userId, createdAt } of unseen.all()) {
    addEchoes(service, id, { userId, createdAt, isPublic: 1 }, now, random, onDrawings);
  }
}

/** Adds works to two recommended topics that were empty in earlier versions. */
export function fillTopics(service: Service) {
  const topics = [
    { id: tagOf(service, '春日来信'), suits: ({ shows }: SamplePhoto) => shows.includes('春天') },
    { id: tagOf(service, '我的书桌'), suits: ({ categories }: SamplePhoto) => categories.includes('书桌') },
  ];
  const add = sql(
    service.db,
    'INSERT OR IGNORE INTO worksTags (worksId, tagId, position) SELECT worksId, @id, 52 FROM worksImages WHERE image = @image',
  );
  for (const photo of listPhotos()) {
    for (const { id, suits } of topics) if (suits(photo)) add.run({ id, image: `/samples/works/${photo.file}` });
  }
}
