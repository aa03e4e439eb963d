/**
 * Lists of works use different query plans, depending on the number of works. These tests compare each list with a
 * plain selection from all works.
 */
import type { Feature } from '../../contracts';
import { api } from '../../endpoints';
import { SampleRandom } from '../../samples/random';
import type { RunningService } from '../../service';
import { signInAs, startFresh, type TestPerson } from '../../testCaller';

// Only add the sample people, and no works.
jest.mock('..', () => {
  const { features } = jest.requireActual('..');
  const kept = ['accounts', 'users'];
  return {
    features: features.map((feature: Feature) => (kept.includes(feature.name) ? feature : { ...feature, samples: [] })),
  };
});

interface Row {
  id: number;
  userId: number;
  createdAt: number;
  heat: number;
  featured: number;
  hasVideo: number;
  latitude: number;
  longitude: number;
  /** The author of the original, if the work is a repost. */
  originalBy: number | null;
  tags: string;
}

const here = { latitude: 31.2, longitude: 121.5 };
const blocked = 5;

let running: RunningService;
let reader: TestPerson;
/** All public works, newest first. The tests compare each list with a selection from these. */
let all: Row[];

beforeAll(async () => {
  running = await startFresh();
  reader = signInAs(running, 3);
  const { db } = running.service;
  const random = new SampleRandom(7);
  const chance = (share: number) => (random.next() < share ? 1 : 0);
  // Positions in the same street, the same city or the same region.
  const near = (degrees: number) => degrees + (random.next() - 0.5) * random.pick([0.02, 0.3, 2.2]);
  const add =
    db.prepare(`INSERT INTO works (hashId, userId, createdAt, featured, isPublic, hasVideo, latitude, longitude, forwardId)
    VALUES (hex(randomblob(8)), ?, ?, ?, ?, ?, ?, ?, ?)`);
  const addTag = db.prepare('INSERT INTO worksTags VALUES (?, ?, 0)');
  db.transaction(() => {
    db.prepare('INSERT INTO blacklists (userId, blackUserId) VALUES (?, ?)').run(reader.user_id, blocked);
    db.exec("INSERT INTO tags (id, name, createdAt) VALUES (1, '常见', 1), (2, '少见', 1)");
    for (let count = 0; count < 1500; count++) {
      const kind = [chance(0.2), chance(0.9), chance(0.1)];
      const place = [near(here.latitude), near(here.longitude)];
      // Some of the originals don't exist any more.
      const forwardId = chance(0.2) ? random.below(3000) : null;
      const { lastInsertRowid: id } = add.run(4 + random.below(4), random.below(900), ...kind, ...place, forwardId);
      if (chance(0.9)) addTag.run(id, 1);
      if (chance(0.1)) addTag.run(id, 2);
    }
  })();
  all = db
    .prepare(
      `SELECT works.*, (SELECT group_concat(name) FROM worksTags JOIN tags ON tags.id = tagId WHERE worksId = works.id) AS tags,
         (SELECT userId FROM works AS original WHERE original.id = works.forwardId) AS originalBy
       FROM works WHERE isPublic = 1 ORDER BY id DESC`,
    )
    .all() as Row[];
});
afterAll(() => running.close());

type Order = (row: Row) => number;
const byHeat: Order = ({ heat }) => -heat;
const byTime: Order = ({ createdAt }) => -createdAt;
const distance: Order = ({ latitude, longitude }) =>
  (latitude - here.latitude) ** 2 + ((longitude - here.longitude) * Math.cos((here.latitude * Math.PI) / 180)) ** 2;
const isNear = ({ latitude, longitude }: Row) =>
  Math.abs(latitude - here.latitude) <= 1 && Math.abs(longitude - here.longitude) <= 1;
const has = (tag: string) => (row: Row) => !!row.tags?.includes(tag);

test.each<[string, object, Order, ((row: Row) => boolean)?]>([
  ['the most popular works', { tags: '热门' }, byHeat],
  ['the latest works', { tags: '最新' }, byTime],
  ["the editors' picks", { tags: '精选作品', type: 'system' }, byTime, ({ featured }) => featured === 1],
  ['nearby works', { type: 'nearby', geolocation: here }, distance, isNear],
  ['a common tag', { tags: '常见', type: 'tags' }, () => 0, has('常见')],
  ['a rare tag', { tags: '少见', type: 'tags' }, () => 0, has('少见')],
  ['the most popular works with a common tag', { tags: '常见', type: 'tags', orderBy: 'heat' }, byHeat, has('常见')],
  ['the most popular works with a rare tag', { tags: '少见', type: 'tags', orderBy: 'heat' }, byHeat, has('少见')],
])('%s, page by page', async (_name, asked, order, isMeant = () => true) => {
  for (const worksType of ['', 'video', 'image']) {
    const wanted = all
      .filter((row) => row.userId !== blocked && row.originalBy !== blocked && isMeant(row))
      .filter(({ hasVideo }) => !worksType || hasVideo === Number(worksType === 'video'))
      .sort((one, other) => order(one) - order(other))
      .map(({ id }) => id);
    const ask = async (page: number, ignoreIds: number[] = []): Promise<number[]> =>
      (await reader.ask(api.works.search, { ...asked, worksType, page, ignoreIds })).works.map(
        (works: Row) => works.id,
      );

    for (const page of [1, 2, 3, 30]) {
      expect(await ask(page)).toEqual(wanted.slice(20 * (page - 1), 20 * page));
      expect(await ask(page, wanted.slice(0, 7 * page))).toEqual(wanted.slice(7 * page, 7 * page + 20));
    }
    expect(await ask(1, wanted)).toEqual(wanted.slice(0, 20));
  }
});
