/** Fills a new installation with works and with what people did with them, up to its first start. */
import { cities } from '../places/cities';
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { addWorks, type NewWorks } from './records';
import { people } from '../../samples/people';
import { listPhotos, type SamplePhoto } from '../../samples/pictures';
import { posterOf, sides } from '../../samples/posters';
import { SampleRandom } from '../../samples/random';
import { answers, captions, remarks, spots } from './sampleRemarks';
import { type Verse, verses } from '../../samples/verses';

const day = 86400;

/** Tags that the app suggests to people who publish. */
const hotTopics = ['一日一诗', '春日来信', '城市漫游', '我的书桌', '晚安好梦', '中华之美'];

/** The person who cares most for what a verse is about. */
function authorOf({ tags }: Verse, random: SampleRandom): number {
  const fitting = people.flatMap(({ likes }, place) => (tags.some((tag) => likes.includes(tag)) ? [place] : []));
  return random.pick(fitting);
}

/** The verse on a photo that suits it, and sometimes further photos of the same kind. */
function picturesFor(verse: Verse, author: number, photos: SamplePhoto[], random: SampleRandom): NewWorks['images'] {
  const fitting = photos.filter((photo) => photo.tags.some((tag) => verse.tags.includes(tag)));
  const choice = fitting.length > 0 ? fitting : photos;
  const more = fitting.length === 0 || random.next() < 0.85 ? 0 : 1 + random.below(3);
  const [first, ...others] = new Set(Array.from({ length: 1 + more }, () => random.pick(choice)));
  const plain = others.map(({ file, width, height }) => ({ image: `/samples/photos/${file}`, width, height }));
  return [posterOf(verse, first, author, random.pick(sides)), ...plain];
}

function compose(verse: Verse, place: number, photos: SamplePhoto[], now: number, random: SampleRandom): NewWorks {
  const author = authorOf(verse, random);
  const { city } = people[author];
  const home = cities.find((entry) => entry.city.startsWith(city))!;
  const caption = random.pick(captions);
  const isAbroad = verse.source === '飞鸟集';
  const topics = random.some(['一日一诗', '晚安好梦', '城市漫游'], 0.15);
  if (verse.tags.includes('国风') && !isAbroad) topics.push('中华之美');
  return {
    userId: author + 1,
    // The newest is some minutes old, the oldest two months.
    createdAt: Math.floor(now - 600 - (place / verses.length) ** 1.7 * 60 * day - random.below(1800)),
    images: picturesFor(verse, author, photos, random),
    title: verse.text.length <= 20 ? verse.text : '',
    description: `${caption && `${caption}\n`}${verse.text}\n——${verse.author}《${verse.source}》`,
    tags: [...new Set([...verse.tags, ...topics])],
    original: 2,
    // The account for trying the app has some works for itself alone.
    isPublic: author > 0 || random.next() > 0.2 ? 1 : 0,
    featured: random.next() < 0.15 ? 1 : 0,
    ...(random.next() < 0.5 && {
      city: home.city, district: '', address: spots[city], longitude: home.longitude, latitude: home.latitude,
    }),
  };
}

/** Likes, favourites, views, tips and comments of one work, all after it was published. */
export function addEchoes({ db }: Service, id: number, works: NewWorks, now: number, random: SampleRandom) {
  const { userId, createdAt, featured, isPublic } = works;
  if (!isPublic) return;
  const others = people.map((_person, place) => place + 1).filter((other) => other !== userId);
  const after = () => Math.floor(createdAt + random.next() ** 3 * (now - createdAt));
  const warmth = (featured ? 0.6 : 0.25) + random.next() * 0.4;
  const readers = random.some(others, warmth);
  for (const reader of readers) {
    sql(db, 'INSERT INTO worksLikes VALUES (?, ?, ?)').run(id, reader, after());
    if (random.next() < 0.25) sql(db, 'INSERT INTO worksFavorites VALUES (?, ?, ?)').run(id, reader, after());
    if (random.next() < 0.05) {
      sql(db, 'INSERT INTO tips (worksId, userId, cents, createdAt) VALUES (?, ?, ?, ?)').run(id, reader, 200, after());
    }
  }
  const views = readers.length * (20 + random.below(40)) + random.below(30);
  sql(db, 'UPDATE works SET views = ?, shares = ? WHERE id = ?').run(views, random.below(readers.length + 1), id);

  const comment = sql<{ id: number }>(
    db,
    `INSERT INTO comments (worksId, userId, content, replyId, rootId, createdAt) VALUES (?, ?, ?, ?, ?, ?) RETURNING id`,
  );
  const times = random
    .some(readers, 0.5)
    .map(after)
    .sort((one, other) => one - other);
  for (const [place, time] of times.entries()) {
    const root = comment.get(id, readers[place], random.pick(remarks), 0, 0, time)!;
    if (random.next() < 0.35) {
      comment.get(id, userId, random.pick(answers), root.id, root.id, Math.min(time + 60 + random.below(7200), now));
    }
  }
}

/** What the account for trying the app finds unread at its first sign-in. */
function announceNews({ db, notify }: Service) {
  const news = sql<{ userId: number; worksId: number; content: string }>(
    db,
    `SELECT comments.userId, worksId, content FROM comments JOIN works ON works.id = worksId
     WHERE works.userId = 1 AND comments.userId <> 1 ORDER BY comments.createdAt DESC LIMIT 3`,
  ).all();
  for (const { userId, worksId, content } of news) {
    const message = { type: 'works-comment', text: content, works: { id: worksId } };
    notify(1, { eventType: 'works-comment', message, from: userId });
  }
}

export function addSampleWorks(service: Service) {
  const { db } = service;
  const now = service.now();
  const random = new SampleRandom(20);
  const photos = listPhotos();
  // Oldest first, so that ids rise with time.
  const shuffled = verses.map((verse) => ({ verse, key: random.next() })).sort((one, other) => one.key - other.key);
  const list = shuffled
    .map(({ verse }, place) => compose(verse, place, photos, now, random))
    .sort((one, other) => one.createdAt - other.createdAt);
  for (const works of list) addEchoes(service, addWorks(service, works), works, now, random);

  announceNews(service);
  for (const name of hotTopics) {
    sql(db, 'INSERT OR IGNORE INTO tags (name, createdAt) VALUES (?, ?)').run(name, now);
    sql(db, 'UPDATE tags SET isHot = 1 WHERE name = ?').run(name);
  }
}

/** Many more works, to measure with. */
export function addManyWorks(service: Service, count: number) {
  const random = new SampleRandom(count);
  const now = service.now();
  const photos = listPhotos();
  service.db.transaction(() => {
    for (let place = 0; place < count; place++) {
      const works = compose(random.pick(verses), random.below(verses.length), photos, now, random);
      addEchoes(service, addWorks(service, works), works, now, random);
    }
  })();
}
