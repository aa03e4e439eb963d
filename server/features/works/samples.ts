/** Adds the sample works, with likes, comments and other reactions from the time before the first start. */
import type { Service } from '../../contracts';
import { atOnce, sql } from '../../database';
import { type DrawnWork, drawnWorks } from '../../samples/drawnWorks';
import { everybody } from '../../samples/people';
import { SampleRandom } from '../../samples/random';
import { type Verse, verses } from '../../samples/verses';
import { wholeStickers } from '../../samples/wholeStickers';
import { idsOfEverybody } from '../accounts/samples';
import { cities } from '../places/cities';
import { addWorks, type NewWorks } from './records';
import { answers, answersTo, captions, remarks, remarksOnVerses, spots } from './sampleRemarks';

const day = 86400;

/** Topics that the app recommends on the publish screen. */
const hotTopics = ['一日一诗', '春日来信', '城市漫游', '我的书桌', '晚安好梦', '中华之美'];

const imageOf = ({ photo, width, height }: DrawnWork) => ({ image: `/samples/works/${photo}`, width, height });

/** Returns the time of publication. If a date is written on the picture, the work was published on that day. */
function timeOf({ date }: DrawnWork, index: number, count: number, now: number, random: SampleRandom): number {
  const written = date && Math.floor(Date.parse(date) / 1000) + random.below(10 * 3600);
  // Works without a date on their picture are between a few minutes and two months old.
  return Math.min(written || Infinity, Math.floor(now - 600 - (index / count) ** 1.7 * 60 * day - random.below(1800)));
}

const quote = ({ text, author, source }: Verse) => `${text}\n——${author}《${source}》`;

const titleOf = ({ text }: Verse) => (text.length <= 20 ? text : '');

function compose(drawn: DrawnWork, userId: number, createdAt: number, random: SampleRandom): NewWorks {
  const { person, template } = drawn;
  const verse = verses[drawn.verse];
  const { city } = everybody[person];
  const home = cities.find((entry) => entry.city.startsWith(city))!;
  const caption = random.pick(captions);
  const isAbroad = verse.source === '飞鸟集';
  const topics = random.some(['一日一诗', '晚安好梦', '城市漫游'], 0.15);
  if (verse.tags.includes('国风') && !isAbroad) topics.push('中华之美');
  return {
    userId,
    createdAt,
    images: [imageOf(drawn)],
    templateOption: 1,
    templates: [{ position: 0, template: JSON.stringify(template) }],
    title: titleOf(verse),
    description: `${caption && `${caption}\n`}${quote(verse)}`,
    tags: [...new Set([...verse.tags, ...topics])],
    original: 2,
    // Some works of the test account are private.
    isPublic: person > 0 || random.next() > 0.2 ? 1 : 0,
    featured: random.next() < 0.15 ? 1 : 0,
    ...(random.next() < 0.5 && {
      city: home.city,
      district: '',
      address: spots[city],
      longitude: home.longitude,
      latitude: home.latitude,
    }),
  };
}

/** The fields of a work that influence how many reactions it gets. */
type Heard = Pick<NewWorks, 'userId' | 'createdAt' | 'featured' | 'isPublic' | 'templates'>;

const talkOf = ({ templates }: Heard) => ({ remarks: templates ? [...remarksOnVerses, ...remarks] : remarks, answers });

/** Adds likes, favourites, views, tips and comments to a work. All are later than its publication. */
export function addEchoes(
  service: Service,
  id: number,
  works: Heard,
  now: number,
  random: SampleRandom,
  talk = talkOf(works),
) {
  const { db } = service;
  const { userId, createdAt, featured, isPublic } = works;
  if (!isPublic) return;
  const others = idsOfEverybody(service).filter((other) => other !== undefined && other !== userId);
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
    .slice(0, talk.remarks.length)
    .map(after)
    .sort((one, other) => one - other);
  // Each comment is only used once per work.
  const unsaid = new Set(talk.remarks);
  for (const [index, time] of times.entries()) {
    const remark = random.pick([...unsaid]);
    unsaid.delete(remark);
    const root = comment.get(id, readers[index], remark, 0, 0, time)!;
    if (random.next() < 0.35) {
      const usual = random.pick(talk.answers);
      const later = Math.min(time + 60 + random.below(7200), now);
      comment.get(id, userId, answersTo[remark] ?? usual, root.id, root.id, later);
    }
  }
}

/** Adds notices that the test account finds unread at its first sign-in. */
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
  const authors = idsOfEverybody(service);
  const drawn = drawnWorks()
    .map((work) => ({ work, key: random.next() }))
    .sort((one, other) => one.key - other.key);
  // Works are added oldest first, so that their ids increase with time.
  const list = drawn
    .map(({ work }, index) =>
      compose(work, authors[work.person]!, timeOf(work, index, drawn.length, now, random), random),
    )
    .sort((one, other) => one.createdAt - other.createdAt);
  for (const works of list) addEchoes(service, addWorks(service, works), works, now, random);

  announceNews(service);
  for (const name of hotTopics) {
    sql(db, 'INSERT OR IGNORE INTO tags (name, createdAt) VALUES (?, ?)').run(name, now);
    sql(db, 'UPDATE tags SET isHot = 1 WHERE name = ?').run(name);
  }
}

/**
 * Databases created by the first versions have sample works whose verses all look alike. Replaces their pictures with
 * today's.
 */
export function redrawPosters({ db }: Service) {
  const drawn = drawnWorks();
  const byVerse = new Map(drawn.map((work) => [work.verse, work]));
  const old = sql<{ image: string }>(
    db,
    "SELECT DISTINCT image FROM worksImages WHERE image LIKE '/samples/posters/%'",
  ).all();
  const redraw = sql(db, 'UPDATE worksImages SET image = @image, width = @width, height = @height WHERE image = @old');
  for (const { image } of old) {
    const verse = Number(/\/(\d+)_[^/]*$/.exec(image)?.[1]);
    redraw.run({ ...imageOf(byVerse.get(verse) ?? drawn[verse % drawn.length]), old: image });
  }
}

/** Repairs cropped stickers in existing sample works, and in works that users made from them. */
export function mendStickers({ db }: Service) {
  const change = sql(
    db,
    'UPDATE worksTemplates SET template = @template WHERE worksId = @worksId AND position = @position',
  );
  const cut = sql<{ worksId: number; position: number; template: string }>(
    db,
    "SELECT * FROM worksTemplates WHERE template LIKE '%/stickers/mood-%'",
  ).all();
  for (const { template, ...place } of cut)
    change.run({ ...place, template: JSON.stringify(wholeStickers(JSON.parse(template))) });
}

/**
 * Gives existing sample works the new verse of their photo, where a more suitable verse was chosen in a later version.
 */
export function renewVerses({ db }: Service) {
  const find = sql<{ id: number; title: string; description: string }>(
    db,
    'SELECT id, title, works.description FROM works JOIN worksImages ON worksId = id AND position = 0 WHERE image = ?',
  );
  const write = sql(db, 'UPDATE works SET title = @title, description = @description WHERE id = @id');
  const resize = sql(db, 'UPDATE worksImages SET width = @width, height = @height WHERE image = @image');
  const redraw = sql(
    db,
    'UPDATE worksTemplates SET template = @template WHERE worksId = @id AND position = 0 AND instr(template, @photo)',
  );
  const untag = sql(db, 'DELETE FROM worksTags WHERE worksId = ? AND tagId = (SELECT id FROM tags WHERE name = ?)');
  const tag = sql(db, 'INSERT OR IGNORE INTO worksTags SELECT ?, id, ? FROM tags WHERE name = ?');
  for (const drawn of drawnWorks()) {
    const verse = verses[drawn.verse];
    resize.run(imageOf(drawn));
    for (const { id, title, description } of find.all(imageOf(drawn).image)) {
      redraw.run({ id, template: JSON.stringify(drawn.template), photo: `/samples/photos/${drawn.photo}` });
      const earlier = verses.find((other) => description.includes(quote(other)));
      if (!earlier || earlier === verse) continue;
      write.run({
        id,
        title: title === titleOf(earlier) ? titleOf(verse) : title,
        description: description.replace(quote(earlier), quote(verse)),
      });
      for (const name of earlier.tags) untag.run(id, name);
      verse.tags.forEach((name, index) => tag.run(id, index, name));
    }
  }
}

/** Adds many works for performance tests. */
export function addManyWorks(service: Service, count: number) {
  const random = new SampleRandom(count);
  const now = service.now();
  const drawn = drawnWorks();
  const authors = idsOfEverybody(service);
  atOnce(service.db, () => {
    for (let index = 0; index < count; index++) {
      const work = random.pick(drawn);
      const works = compose(work, authors[work.person] ?? 1, now - 600 - random.below(60 * day), random);
      addEchoes(service, addWorks(service, works), works, now, random);
    }
  });
}
