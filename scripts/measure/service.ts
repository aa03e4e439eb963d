/**
 * Measures the response times of the local service with many published works: for single requests, for the last of
 * eight parallel requests, and for its slowest query.
 */
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { Worker } from 'node:worker_threads';

import type { Statement } from 'better-sqlite3';

import { seal } from '@/services/cipher';

import { api } from '../../server/endpoints';
import { countAllLikes } from '../../server/features/feed/ranking';
import type { RunningService } from '../../server/service';
import { signInAs, startFresh } from '../../server/testCaller';
import { median } from './median';

/**
 * The numbers of generated rows, of which `fill` also uses multiples, such as 30 follows for each
 * of the `people`. A million `likes` means ten for each copied work: the likes for n = 1 and n =
 * 100,001 both go to work 1032, but come from users 1018 and 1019, because the term n / works
 * moves the user on by one in each round.
 */
const size = {
  works: 100_000,
  moods: 100_000,
  texts: 100_000,
  people: 10_000,
  likes: 1_000_000,
  payments: 100_000,
  wallet: 10_000,
};

/** SQL for a table with the numbers from 1 to `count`. */
const numbers = (count: number) =>
  `WITH RECURSIVE numbers (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < ${count})`;

/** Updating these triggers' tables with every row takes minutes. Calculating them at the end takes seconds. */
const slowTriggers = ['worksTextAdded', 'worksTextTagged', 'commentAdded', 'likeAdded', 'likeCounted', 'moodLikeAdded'];

/**
 * Replaces the work of the dropped triggers after all rows are in. It counts the stored likes and
 * comments instead of adding to the old totals. Only ids above 1000 need this for works and moods,
 * because the generated likes and comments belong to copies. `likesByPeriod` is different: it is
 * emptied completely before `countAllLikes` runs.
 */
const catchUp = `
  INSERT INTO worksText (rowid, words) SELECT id, words FROM worksWords WHERE id > 1000;
  UPDATE works SET likes = (SELECT COUNT(*) FROM worksLikes WHERE worksId = works.id),
    comments = (SELECT COUNT(*) FROM comments WHERE worksId = works.id) WHERE id > 1000;
  DELETE FROM likesByPeriod;
  ${countAllLikes}
  UPDATE moods SET likes = (SELECT COUNT(*) FROM moodLikes WHERE moodId = moods.id) WHERE id > 1000;`;

/** Copies the sample people and works with all their records, and adds likes by everybody for everything. */
export function fill({ service: { db } }: RunningService) {
  // The SQL of the triggers must be read before they are dropped, because `sqlite_master` is the
  // only place from which `fill` can restore them. SQLite stores it there without a final
  // semicolon, so the script below adds one after each. A name in `slowTriggers` without a trigger
  // makes `DROP TRIGGER` fail.
  const triggers = slowTriggers.map((name) =>
    db.prepare('SELECT sql FROM sqlite_master WHERE name = ?').pluck().get(name),
  );
  // Generated people, works and moods get ids from 1001, apart from the samples with low ids. The
  // order matters: people come before the works and comments that select them, and the triggers
  // return only after `catchUp`. The numbers are spread by multiplication and remainder instead of
  // randomly, so each run gives the same distribution. For example, n = 1 makes work 1001 for user
  // 1001 + 7919 = 8920. As 7919 and 10,000 have no common factor, each generated user gets ten
  // works. `INSERT OR IGNORE` skips pairs that the formulas produce twice.
  db.exec(`
    BEGIN;
    ${slowTriggers.map((name) => `DROP TRIGGER ${name};`).join('\n')}
    ${numbers(size.people)} INSERT INTO users (id, mobile, username, chatId, introduction, sex, longitude, latitude, createdAt)
      SELECT 1000 + n, 19000000000 + n, username || n, (1000 + n) || '-bench', introduction, sex, longitude + n % 100 / 100.0, latitude, createdAt
      FROM numbers JOIN users ON users.id = 1 + n % 12;

    CREATE TEMP TABLE originals AS SELECT ROW_NUMBER() OVER (ORDER BY id) - 1 AS place, works.* FROM works WHERE isPublic = 1;
    CREATE TEMP TABLE copies AS ${numbers(size.works)}
      SELECT 1000 + n AS id, originals.id AS sample, 1001 + n * 7919 % ${size.people} AS userId
      FROM numbers JOIN originals ON place = n % (SELECT COUNT(*) FROM originals);
    INSERT INTO works (id, hashId, userId, createdAt, title, description, featured, hasVideo, views, longitude, latitude)
      SELECT copies.id, 'bench' || copies.id, copies.userId, createdAt - copies.id * 37 % 5000000, title, description,
        copies.id % 20 = 0, copies.id % 500 = 7, views,
        -- Every tenth work was made in the same city.
        CASE WHEN copies.id % 10 = 0 THEN 121.2 + copies.id * 31 % 600 / 1000.0 ELSE 75 + copies.id * 31 % 6000 / 100.0 END,
        CASE WHEN copies.id % 10 = 0 THEN 31.0 + copies.id * 17 % 500 / 1000.0 ELSE 20 + copies.id * 17 % 2500 / 100.0 END
      FROM copies JOIN works ON works.id = sample;
    INSERT INTO worksImages (worksId, position, image, width, height)
      SELECT copies.id, position, image, width, height FROM copies JOIN worksImages ON worksId = sample;
    INSERT INTO worksTags SELECT copies.id, tagId, position FROM copies JOIN worksTags ON worksId = sample;
    INSERT INTO worksTemplates SELECT copies.id, position, template FROM copies JOIN worksTemplates ON worksId = sample
      WHERE copies.id % 10 = 0;
    INSERT INTO comments (worksId, userId, content, createdAt)
      SELECT copies.id, comments.userId, content, createdAt FROM copies JOIN comments ON worksId = sample;
    -- A work with a comment by every user.
    INSERT INTO comments (worksId, userId, content, createdAt) SELECT 5000, id, '好', createdAt FROM users WHERE id > 1000;

    ${numbers(size.likes)} INSERT OR IGNORE INTO worksLikes
      SELECT 1001 + n * 31 % ${size.works}, 1001 + (n * 17 + n / ${size.works}) % ${size.people}, unixepoch() - n % 2500000 FROM numbers;
    ${numbers(size.people * 30)} INSERT OR IGNORE INTO follows
      SELECT 1001 + n % ${size.people}, 1001 + n * n % 9973 * (n % 7) % ${size.people}, 1700000000 + n FROM numbers;
    INSERT OR IGNORE INTO follows SELECT 1, id, 1700000000 FROM users WHERE id > 1000 AND id % 50 = 0;
    -- A user whom half of the users follow.
    INSERT OR IGNORE INTO follows SELECT id, 2, 1700000000 + id * 7919 % 10007 FROM users WHERE id > 1000 AND id % 2 = 0;
    INSERT OR IGNORE INTO worksFavorites SELECT id, 1, 1700000000 + id FROM works WHERE id % 33 = 0;

    INSERT INTO notices (userId, type, fromId, worksId, createdAt)
      SELECT 1, 'works-like', id, 5000, createdAt FROM users WHERE id > 1000;

    ${numbers(size.moods)} INSERT INTO moods (id, userId, content, kind, bubble, isAnonymous, createdAt)
      SELECT 1000 + n, CASE WHEN n % 50 = 0 THEN 1 ELSE 1001 + n * 7919 % ${size.people} END, '今天的心情' || n,
        1 + n % 8, 1 + n % 10, n % 20 = 0, 1700000000 + n FROM numbers;
    ${numbers(size.moods * 5)} INSERT OR IGNORE INTO moodLikes (moodId, userId, authorId, isRead, createdAt)
      SELECT moods.id, 1001 + n * 31 % ${size.people}, moods.userId, n % 10 > 0, 1700000000 + n
      FROM numbers JOIN moods ON moods.id = 1001 + (n * 17 + n / ${size.moods}) % ${size.moods};

    ${numbers(size.texts)} INSERT INTO talkTexts (talkId, userId, content, likes, createdAt)
      SELECT (SELECT MAX(id) FROM talks), 1001 + n * 7919 % ${size.people}, '一句话' || n, n * 31 % 500, 1700000000 + n FROM numbers;
    INSERT OR REPLACE INTO eventScores SELECT events.id, users.id, 1 + users.id * 31 % 5000
      FROM events CROSS JOIN users WHERE isOpen = 1 AND isRanked = 1 AND users.id > 1000;
    INSERT INTO moodComments (moodId, userId, authorId, content, isRead, createdAt)
      SELECT 5000, id, 1, '抱抱', 0, createdAt FROM users WHERE id > 1000;

    ${numbers(size.payments)} INSERT INTO orders (userId, kind, cents, tradeNo, sign, state, createdAt, paidAt)
      SELECT 1001 + n % ${size.people}, 'donation', 800, 'bench' || n, 'bench' || n, 'paid', 1700000000 + n, 1700000000 + n FROM numbers;
    ${numbers(size.wallet)} INSERT INTO walletEntries (userId, cents, kind, createdAt) SELECT 1, 100, 'tip', 1700000000 + n FROM numbers;
    ${catchUp}
    ${triggers.join(';\n')};
    COMMIT;`);
  // Gives user 1, as whom the measurement signs in, 10,000 unread notices about the works 1001 to
  // 11000. Each row holds its content as JSON, which is built here in JavaScript.
  const insert = db.prepare('INSERT INTO unreadNotices VALUES (1, ?, ?, ?, ?)');
  // With one transaction, SQLite commits once instead of after each of the 10,000 rows.
  db.transaction(() => {
    for (let id = 1; id <= 10_000; id++) {
      insert.run('works-like', id, 1000 + id, JSON.stringify({ type: 'works-like', works: { id: 1000 + id } }));
    }
  })();
}

/** The number of requests for each list, both single and in groups of eight. */
const turns = 20;

/** Calls back after every query with its duration, until the returned function is called. */
function watchQueries(statement: Statement, onQuery: (query: string, time: number) => void) {
  // All statements of better-sqlite3 share this prototype. Replacing its methods therefore also
  // catches the queries that the service prepared earlier, without a change to the service.
  // Queries that run through `iterate` aren't reported.
  const ways = Object.getPrototypeOf(statement);
  const own = { ...Object.getOwnPropertyDescriptors(ways) };
  for (const way of ['get', 'all', 'run']) {
    const run = ways[way];
    // This has to be a `function`, because `this` is the statement that runs, and its `source` is
    // the SQL to report. The driver is synchronous, so the time between the two readings covers
    // the whole query. If the query throws, the error passes through and `onQuery` isn't called.
    ways[way] = function (this: Statement, ...values: unknown[]) {
      const start = performance.now();
      const rows = run.apply(this, values);
      onQuery(this.source, performance.now() - start);
      return rows;
    };
  }
  // Puts the original methods back with their property descriptors. This must happen before the
  // next call of `watchQueries`, or that call would wrap the wrappers and save them as the
  // originals.
  return () => void Object.defineProperties(ways, own);
}

/**
 * Sends all requests at once and measures the time. It runs on its own thread, so that it doesn't slow down the
 * service.
 */
const asking = `
  const { parentPort } = require('node:worker_threads');
  const headers = { 'Content-Type': 'application/json' };
  parentPort.on('message', async ({ address, bodies }) => {
    const start = performance.now();
    await Promise.all(bodies.map(async (body) => (await fetch(address, { method: 'POST', headers, body })).arrayBuffer()));
    parentPort.postMessage(performance.now() - start);
  });`;

/**
 * Fills a fresh service and goes through the lists one after another. Each list gets one request
 * to warm up, one with watched queries, and then twenty rounds of one and of eight timed requests.
 * The results are printed as a table when all lists are done.
 */
export async function measureService() {
  const running = await startFresh();
  const { db, settings } = running.service;
  fill(running);
  // The large transaction leaves its pages in the write-ahead log. Moving them to the database
  // file and emptying the log now keeps this work, and searching a long log, out of the measured
  // times.
  db.pragma('wal_checkpoint(TRUNCATE)');
  const { ask, token } = signInAs(running, 1);

  const talk = db.prepare('SELECT MAX(id) FROM talks').pluck().get();
  // `order` becomes part of the SQL, so it has to be the name of a column. The ids are read once,
  // before any measurement.
  const firstWorks = (order: string) =>
    db.prepare(`SELECT id FROM works WHERE isPublic = 1 ORDER BY ${order} DESC LIMIT 4000`).pluck().all();
  // A name that starts with “…” is a variant of the entry above it. The data depends on the ids
  // and numbers that `fill` assigns. For example, every fifth of the 500 contacts starts from
  // 19000000001, and the highest of them, 19000000001 + 495 * 17 = 19000008416, is still within
  // the 10,000 generated mobile numbers. The other 400 start from 18000000001 and lie outside that
  // range.
  const lists: [name: string, path: string, data?: object][] = [
    ['newest feed', api.works.works, { page: 3 }],
    ['… its last page', api.works.works, { page: 4900 }],
    ['… only videos', api.works.works, { worksType: 'video' }],
    ['… after 4,000 seen works', api.works.works, { page: 2, ignoreIds: firstWorks('createdAt') }],
    ['hot feed', api.works.search, { tags: '热门', page: 2 }],
    ['… only pictures', api.works.search, { tags: '热门', worksType: 'image' }],
    [
      '… after 2,000 seen works',
      api.works.search,
      { tags: '热门', ignoreIds: Array.from({ length: 2000 }, (_, n) => 1001 + n * 49) },
    ],
    ['… after the first 4,000 works', api.works.search, { tags: '热门', page: 2, ignoreIds: firstWorks('heat') }],
    ['featured', api.works.search, { tags: '精选' }],
    ['works of followed users', api.followWorks, { page: 2 }],
    ['favourite works', api.works.favorites, { page: 2 }],
    ['works nearby', api.works.search, { type: 'nearby', geolocation: { longitude: 120, latitude: 30 } }],
    [
      '… in a city with 10,000 works',
      api.works.search,
      { type: 'nearby', geolocation: { longitude: 121.47, latitude: 31.23 } },
    ],
    ['one work', api.worksDetail, { works_id: 5000 }],
    ['the page of a user', api.userHome, { user_id: 1500 }],
    ['one’s own page, with 3,000 favourites', api.userHome, {}],
    ['the followers of a user with 5,000', api.users.getFolloweds, { user_id: 2 }],
    [
      '500 contacts, 100 of whom use the app',
      api.users.searchByMobiles,
      { mobiles: Array.from({ length: 500 }, (_, n) => String((n % 5 ? 18000000001 : 19000000001) + n * 17)) },
    ],
    ['the elements for the editors', api.elements.list],
    ['works with a tag', api.works.search, { tags: '诗词', type: 'tags' }],
    ['… only videos with the tag', api.works.search, { tags: '诗词', type: 'tags', worksType: 'video' }],
    ['a collection', api.works.searchZhonghua, { tags: '诗词', type: 'keywords', systemTags: '中华之美' }],
    ['a search with results', api.works.search, { tags: '明月', type: 'keywords' }],
    ['… for one character', api.works.search, { tags: '月', type: 'keywords' }],
    ['… for several words', api.works.search, { tags: '春风 江南 诗词', type: 'keywords' }],
    ['… without results', api.works.search, { tags: '天地玄黄宇宙洪荒', type: 'keywords' }],
    ['a search for users, photos and works', api.searchAll, { keywords: '知夏' }],
    ['popular searches', api.search.recommendTags, {}],
    ['users by name', api.users.search, { keywords: '知夏' }],
    ['users nearby', api.users.search, { geolocation: { longitude: 120, latitude: 30 } }],
    ['recommended users', api.users.recommend, { nums: 16 }],
    ['the ranking of users', api.users.rank],
    ['covers for the feed', api.informationFlow],
    ['topics', api.topics.search, { tags: '' }],
    ['topics with a word', api.topics.search, { tags: '诗' }],
    ['likes of a work', api.worksDiggList, { works_id: 5000 }],
    ['10,000 comments', api.worksComment, { works_id: 5000 }],
    ['notices', api.messages.getNotifications],
    ['… the number of unread ones', api.messages.getUnReadCount],
    ['the mood wall', api.moodWall.list, { mode: 'latest' }],
    ['… its page 500', api.moodWall.list, { mode: 'latest', page: 500 }],
    ['… in random order', api.moodWall.list, { mode: 'random' }],
    ['… its statistics', api.moodWall.statistics, { mode: 'full' }],
    ['the moods of a user', api.moodWall.myList, { page: 90 }],
    ['users who like these moods', api.moodWall.myLiked, { page: 100 }],
    ['10,000 comments on a mood', api.moodWall.commentList, { id: 5000 }],
    ['events', api.events.topics.index],
    ['the ranking of an event', api.topicWorksTop],
    ['the texts about a picture', api.vellumora.works, { id: talk, type: 1 }],
    ['… the newest ones', api.vellumora.works, { id: talk, type: 2, page: 300 }],
    ['a wallet with 10,000 entries', api.users.walletInfo],
    ['… its oldest entries', api.users.walletLog, { page: 490 }],
    ['the last page of donors', api.users.donateList, { page: 4900 }],
  ];
  const phones = new Worker(asking, { eval: true });
  // Each call takes the current time and eight new random bytes, so even the eight parallel
  // requests for one list are sealed separately.
  const sealed = (request: object) =>
    JSON.stringify(seal(JSON.stringify(request), settings, Date.now(), randomBytes(8)));
  // JavaScript gets faster once it has been compiled by the JIT.
  for (let turn = 0; turn < 300; turn++) await ask(api.works.works, { page: turn });
  const figures: Record<string, object> = {};
  for (const [name, path, data] of lists) {
    // The first request for a list may have to load pages and prepare statements, so its queries
    // aren't watched.
    await ask(path, data);
    let slowest = { query: '', time: 0 };
    // `SELECT 1` never runs. The statement only gives access to the shared prototype.
    const stop = watchQueries(db.prepare('SELECT 1'), (query, time) => {
      if (time > slowest.time) slowest = { query, time };
    });
    await ask(path, data);
    // The timed requests below must run without the wrappers, which would add their own time to
    // each query.
    stop();
    // These requests bypass `ask`, so they carry the user's id and token themselves.
    const request = { ...data, _userid: 1, _token: token };
    // Requests are encrypted beforehand and responses aren't decrypted, so that only the service's own work is
    // measured.
    const take = async (count: number): Promise<number> => {
      phones.postMessage({
        address: running.address + path,
        bodies: Array.from({ length: count }, () => sealed(request)),
      });
      // The worker's answer has no id, so only one group may be under way at a time. The listener
      // is added in the same turn as `postMessage`, so it can't miss the answer. For eight
      // requests, the time ends when the last response has been read completely.
      return (await once(phones, 'message'))[0];
    };
    const [alone, eight]: number[][] = [[], []];
    // Taking turns lets a slow phase of the machine affect both series alike. From twenty times,
    // `median` returns the eleventh smallest, so a few outliers don't matter.
    for (let turn = 0; turn < turns; turn++) {
      alone.push(await take(1));
      eight.push(await take(8));
    }
    figures[name] = {
      alone: `${median(alone).toFixed(1)} ms`,
      'eight at once': `${median(eight).toFixed(1)} ms`,
      'slowest query': `${slowest.time.toFixed(1)} ms`,
      query: slowest.query.replace(/\s+/g, ' ').slice(0, 70),
    };
  }
  console.table(figures);
  // The worker listens for messages and would keep the process running. It also holds the client's
  // connections, so it ends before the service closes.
  await phones.terminate();
  await running.close();
}
