/** Searching for users, following and blocking them, and their profile pages. */
import type { FastifyInstance } from 'fastify';

import type { HomeCounts } from '@/api/people';
import { escapeMarkup } from '@/templates/markup/tree';

import { type Call, type Feature, on, Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { degrees, ids, page, pageSize, text, whole } from '../../input';
import { readNameCardId } from '../../nameCards';
import { hashToken } from '../../requests';
import { everybody } from '../../samples/people';
import { listPhotos } from '../../samples/pictures';
import { matching, renewIndex, simplified, textIndex } from '../../search';
import { idsOfEverybody } from '../accounts/samples';
import { takeBackNotice } from '../push/notices';
import { frame } from '../works/page';
import { andNotBlocked, favoritesOf, listWorks } from '../works/records';
import { findUser, listPeople, notBlocked, selectPeople, showUser } from './records';

const tables = `
  CREATE TABLE IF NOT EXISTS follows (
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    followId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    createdAt INTEGER NOT NULL,
    PRIMARY KEY (userId, followId)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS followsByFollowed ON follows (followId, userId);
  CREATE TABLE IF NOT EXISTS blacklists (
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    blackUserId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    PRIMARY KEY (userId, blackUserId)
  ) WITHOUT ROWID;`;

const followerCounts = `
  ALTER TABLE users ADD COLUMN followers INTEGER NOT NULL DEFAULT 0;
  UPDATE users SET followers = (SELECT COUNT(*) FROM follows WHERE followId = users.id);
  CREATE TRIGGER followAdded AFTER INSERT ON follows
    BEGIN UPDATE users SET followers = followers + 1 WHERE id = new.followId; END;
  CREATE TRIGGER followRemoved AFTER DELETE ON follows
    BEGIN UPDATE users SET followers = followers - 1 WHERE id = old.followId; END;`;

const blocks = (call: Call, userId: number, other: number) =>
  sql(call.service.db, 'SELECT 1 FROM blacklists WHERE userId = ? AND blackUserId = ?').get(userId, other) !==
  undefined;

const blockedBy = (call: Call, userId: number) =>
  sql<{ id: number }>(call.service.db, 'SELECT blackUserId AS id FROM blacklists WHERE userId = ?')
    .all(userId)
    .map(({ id }) => id);

/**
 * SQL that recommends users: first those whom the viewer doesn't follow yet, then the others, each sorted by the number
 * of followers.
 */
const recommended = `
  SELECT id FROM (
    SELECT id FROM users WHERE id <> @viewer AND banned = 0 AND ${notBlocked('users.id')}
      AND NOT EXISTS (SELECT 1 FROM follows WHERE userId = @viewer AND followId = users.id)
    ORDER BY followers DESC, id LIMIT @limit + @offset)
  UNION ALL SELECT id FROM (
    SELECT users.id FROM follows CROSS JOIN users ON users.id = followId
    WHERE userId = @viewer AND banned = 0 AND ${notBlocked('users.id')}
    ORDER BY followers DESC, users.id LIMIT @limit + @offset)
  LIMIT @limit OFFSET @offset`;

/**
 * The strip above the feed of followed users shows the second page of recommendations, and the search shows the first.
 * The pages are small, so that there are enough users for both.
 */
const recommendedPerPage = 6;

/**
 * Searches by keywords, or lists nearby users if the request contains a position, or else recommends users. `limit`
 * only applies to keyword searches.
 */
export function searchPeople(data: RequestData, call: Call, limit = pageSize) {
  const keywords = text(data.keywords);
  if (keywords) {
    const query = `SELECT id FROM usersText JOIN users ON users.id = usersText.rowid
                   WHERE usersText MATCH @words AND banned = 0
                   ORDER BY length(username), id LIMIT @limit OFFSET @offset`;
    return selectPeople(call, query, { words: matching(keywords), ...page(data), limit });
  }
  const longitude = degrees(data.geolocation?.longitude, 180);
  const latitude = degrees(data.geolocation?.latitude, 90);
  if (longitude !== null && latitude !== null) return nearbyPeople(call, { longitude, latitude }, data);
  const number = Math.max(whole(data.page), 1);
  return selectPeople(call, recommended, { limit: recommendedPerPage, offset: (number - 1) * recommendedPerPage });
}

/** An approximate distance, which is sufficient for sorting. It also works across the 180th meridian. */
const nearest = `
  SELECT id, longitude, latitude,
    pow(latitude - @latitude, 2)
      + pow(min(abs(longitude - @longitude), 360 - abs(longitude - @longitude)) * cos(radians(@latitude)), 2) AS distance
  FROM users
  WHERE latitude BETWEEN @latitude - @reach AND @latitude + @reach
    AND longitude IS NOT NULL AND id <> @viewer AND banned = 0 AND ${notBlocked('users.id')}
  ORDER BY distance, id LIMIT @limit OFFSET @offset`;

function nearbyPeople(call: Call, here: { longitude: number; latitude: number }, data: RequestData) {
  const rows = sql<{ id: number; longitude: number; latitude: number; distance: number }>(call.service.db, nearest);
  const find = (reach: number) => rows.all({ ...here, reach, viewer: call.userId, ...page(data) });
  // If a whole page of users is within one degree, the rest of the table needn't be searched.
  const close = find(1);
  const places = close.length === pageSize && close.at(-1)!.distance <= 1 ? close : find(180);
  const records = listPeople(
    call,
    places.map(({ id }) => id),
  );
  return records.map((person, index) => ({
    ...person,
    longitude: places[index].longitude,
    latitude: places[index].latitude,
  }));
}

const addressBooks = `
  CREATE TABLE addressBooks (
    userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
    -- A hash of the phone numbers, which aren't stored themselves.
    digest TEXT NOT NULL,
    numbers INTEGER NOT NULL,
    askedAt INTEGER NOT NULL,
    PRIMARY KEY (userId, digest)
  ) WITHOUT ROWID;`;

const longestAddressBook = 20_000;
/**
 * The limit prevents users from finding accounts by trying out phone numbers. Repeated requests with the same address
 * book are counted once.
 */
const numbersPerDay = 30_000;

function countNumbers({ service, requireUser }: Call, mobiles: string) {
  const userId = requireUser();
  const { db, now } = service;
  // Anybody can create many accounts without a mobile number, and each of them would have a limit of its own.
  if (!findUser(service, userId)!.mobile) throw new Refusal('请先绑定手机号');
  sql(db, 'DELETE FROM addressBooks WHERE userId = ? AND askedAt <= ?').run(userId, now() - 86400);
  sql(db, 'INSERT OR IGNORE INTO addressBooks VALUES (?, ?, json_array_length(?), ?)').run(
    userId,
    hashToken(mobiles),
    mobiles,
    now(),
  );
  const { total } = sql<{ total: number }>(db, 'SELECT SUM(numbers) AS total FROM addressBooks WHERE userId = ?').get(
    userId,
  )!;
  if (total > numbersPerDay) throw new Refusal('今天查找的号码太多了，请明天再试');
}

/** The lists of works on a profile page, in the order of the request's parameter `type`. */
const homeLists = ['works', 'NFT', 'favorites', 'private'] as const;

function showHome(data: RequestData, call: Call) {
  const { db } = call.service;
  const id = whole(data.user_id) || call.requireUser();
  const user = showUser(call, id);
  const list = homeLists[whole(data.type)] ?? 'works';
  const isOwn = id === call.userId;
  // The lists of others leave out what blocked users have made. The viewer's own lists are complete.
  const unblocked = !isOwn;
  const shown = unblocked ? andNotBlocked(call) : '';
  const counts = sql<Omit<HomeCounts, 'privates'>>(
    db,
    `SELECT
       (SELECT COUNT(*) FROM works AS w WHERE userId = @id AND isPublic = 1 ${shown}) AS total,
       (SELECT COUNT(*) FROM works WHERE userId = @id AND isPublic = 1 AND isNFT = 1) AS nfts,
       (SELECT COUNT(*) FROM worksFavorites WHERE userId = @id AND NOT EXISTS (
          SELECT 1 FROM works INDEXED BY privateWorks WHERE id = worksId AND isPublic = 0)
          ${shown && `AND EXISTS (SELECT 1 FROM works AS w WHERE w.id = worksId ${shown})`}) AS favorites,
       (SELECT COUNT(*) FROM follows WHERE userId = @id) AS follows,
       (SELECT followers FROM users WHERE id = @id) AS followeds,
       (SELECT IFNULL(SUM(likes), 0) FROM works WHERE userId = @id AND isPublic = 1) AS likes`,
  ).get({ id, viewer: call.userId })!;
  const privates = sql<{ count: number }>(db, 'SELECT COUNT(*) AS count FROM works WHERE userId = ? AND isPublic = 0');

  const values = { owner: id };
  const isBlacklist = blocks(call, call.userId, id);
  const isHidden =
    isBlacklist || (!isOwn && sql(db, 'SELECT 1 FROM users WHERE id = ? AND showsWorks = 0').get(id) !== undefined);
  const works = isHidden
    ? []
    : {
        works: () => listWorks(call, data, { where: 'w.userId = @owner', values, unblocked }),
        NFT: () => listWorks(call, data, { where: 'w.userId = @owner AND w.isNFT = 1', values }),
        favorites: () => listWorks(call, data, { ...favoritesOf(id), unblocked }),
        private: () => (isOwn ? listWorks(call, data, { own: true }) : []),
      }[list]();

  return {
    ...counts,
    // The profile of a blocked user is empty, but still offers to unblock the user.
    ...(isBlacklist && { total: 0, nfts: 0, favorites: 0 }),
    privates: isOwn ? privates.get(id)!.count : 0,
    works,
    noMoreData: works.length < page(data).limit,
    user,
    hasFollowed: user.hasFollowed,
    isBlacklist,
  };
}

const findOthers = (call: Call, value: unknown) => {
  const userId = call.requireUser();
  const others = listPeople(
    call,
    ids(value).filter((id) => id !== userId),
  ).map(({ user_id }) => user_id);
  if (others.length === 0) throw new Refusal('没有找到该用户');
  return { userId, others };
};

/**
 * Returns the user id of a name card. `code` is the content of its QR code: a URL that ends with the encoded id, or the
 * encoded id alone.
 */
const readCard = (code: string) => readNameCardId(code.match(/^(?:.*\/users\/qr\/)?([^/]*)$/)?.[1] ?? '');

/** Serves the web page that opens when a name card is scanned with the phone's camera instead of the app. */
function serveNameCards(app: FastifyInstance, service: Service) {
  app.get<{ Params: { id: string } }>(`${api.nameCard}:id`, (request, reply) => {
    const person = findUser(service, readNameCardId(request.params.id));
    void reply.type('text/html; charset=utf-8').code(person ? 200 : 404);
    if (!person) return reply.send(frame('Quillet', '<h1>没有找到该名片</h1>'));
    const name = escapeMarkup(person.username);
    const invitation = '<p class="description">在 Quillet 的“我的名片”右上角点扫一扫，扫描这张名片就能找到我。</p>';
    return reply.send(
      frame(
        `${name} - Quillet`,
        `<h1>${name}</h1><p class="date">${escapeMarkup(person.introduction)}</p>${invitation}`,
      ),
    );
  });
}

/** Adds follows between the sample people, so that the test account has friends and followers from the start. */
function addFollows(service: Service) {
  const { db, now } = service;
  const follow = sql(db, 'INSERT INTO follows VALUES (?, ?, ?)');
  const ids = idsOfEverybody(service).filter((id) => id !== undefined);
  for (const one of ids) {
    for (const other of ids) {
      if (one !== other && (one * 7 + other * 5) % 11 < 5)
        follow.run(one, other, now() - ((one * 31 + other * 17) % 90) * 86400);
    }
  }
}

/**
 * Gives the sample people a landscape photo as cover, according to their interests. The test account keeps the app's
 * default cover.
 */
function addCovers(service: Service) {
  const ids = idsOfEverybody(service);
  const photos = listPhotos().filter(({ width, height }) => width > height);
  const taken = new Set<string>();
  const setCover = sql(service.db, "UPDATE users SET cover = ? WHERE id = ? AND cover = ''");
  for (const [index, { likes }] of everybody.entries()) {
    const photo = photos.find(({ file, tags }) => !taken.has(file) && tags.some((tag) => likes.includes(tag)));
    if (index === 0 || !photo || !ids[index]) continue;
    taken.add(photo.file);
    setCover.run(`/samples/photos/${photo.file}`, ids[index]);
  }
}

export const users: Feature = {
  name: 'users',
  tables: [
    tables,
    textIndex('users', 'username') + followerCounts,
    // Without this index, deleting an account scans the whole table for users who have blocked it.
    'CREATE INDEX blacklistsByBlocked ON blacklists (blackUserId)',
    addressBooks,
    `CREATE INDEX usersByFame ON users (followers DESC, id) WHERE banned = 0;
     CREATE INDEX usersByPlace ON users (latitude, longitude) WHERE banned = 0;`,
    // Indexes for the lists of followers and of followed users, both sorted by date.
    `DROP INDEX followsByFollowed;
     CREATE INDEX followsByFollowed ON follows (followId, createdAt DESC, userId);
     CREATE INDEX followsByTime ON follows (userId, createdAt DESC, followId);`,
    renewIndex('users', 'username'),
  ],
  endpoints: [
    on(api.users.info, (data, call) => ({
      user: showUser(call, data.encryptId ? readCard(text(data.encryptId)) : whole(data.user_id)),
    })),
    on(api.userHome, showHome),

    on(api.users.getFollows, (data, call) => {
      const query = `SELECT users.id FROM follows CROSS JOIN users ON users.id = followId
                     WHERE userId = @owner AND (@keywords = '' OR instr(lower(simplified(username)), @keywords) > 0)
                     ORDER BY follows.createdAt DESC, followId LIMIT @limit OFFSET @offset`;
      const owner = whole(data.user_id) || call.requireUser();
      const keywords = simplified(text(data.keywords)).toLowerCase();
      return { follows: selectPeople(call, query, { owner, keywords, ...page(data) }) };
    }),

    on(api.users.getFolloweds, (data, call) => {
      const query = `SELECT userId AS id FROM follows WHERE followId = @owner
                     ORDER BY createdAt DESC, userId LIMIT @limit OFFSET @offset`;
      return {
        followeds: selectPeople(call, query, { owner: whole(data.user_id) || call.requireUser(), ...page(data) }),
      };
    }),

    /** Returns the user's friends: users who follow each other. */
    on(api.users.getFriends, (data, call) => {
      call.requireUser();
      const query = `SELECT mine.followId AS id FROM follows AS mine
                     JOIN follows AS theirs ON theirs.userId = mine.followId AND theirs.followId = mine.userId
                     WHERE mine.userId = @viewer AND (@lastId = 0 OR mine.followId < @lastId)
                     ORDER BY mine.followId DESC LIMIT @limit`;
      return { friends: selectPeople(call, query, { lastId: whole(data.lastId), limit: pageSize }) };
    }),

    on(api.users.search, (data, call) => ({ users: searchPeople(data, call) })),

    /**
     * Finds the accounts of the people in the user's address book. Requires signing in, because the response reveals
     * who owns a number.
     */
    on(
      api.users.searchByMobiles,
      (data, call) => {
        const list = Array.isArray(data.mobiles) ? data.mobiles.filter((mobile) => typeof mobile === 'string') : [];
        const mobiles = JSON.stringify([...new Set(list)]);
        countNumbers(call, mobiles);
        const found = sql<{ id: number; mobile: string }>(
          call.service.db,
          'SELECT id, mobile FROM users WHERE mobile IN (SELECT value FROM json_each(?)) AND id <> ? AND banned = 0 ORDER BY id',
        ).all(mobiles, call.userId);
        const people = listPeople(
          call,
          found.map(({ id }) => id),
        );
        return { users: people.map((person, index) => ({ ...person, mobile: found[index].mobile })) };
      },
      { list: longestAddressBook },
    ),

    on(api.users.recommend, (data, call) => ({
      users: selectPeople(call, recommended, { limit: Math.min(whole(data.nums) || 16, 50), offset: 0 }),
    })),

    on(api.users.follow, (data, call) => {
      const { userId, others } = findOthers(call, data.follow_id);
      const { db, now, notify, person } = call.service;
      const text = `${person(userId)!.username}关注了你`;
      const follow = sql(db, 'INSERT OR IGNORE INTO follows VALUES (?, ?, ?)');
      for (const other of others) {
        if (follow.run(userId, other, now()).changes === 0) continue;
        const message = { type: 'followed', subject: '新的粉丝', text };
        notify(other, { eventType: 'user-follows', message, from: userId });
      }
      return {};
    }),

    on(api.users.unFollow, (data, call) => {
      const { userId, others } = findOthers(call, data.follow_id);
      const unFollow = sql(call.service.db, 'DELETE FROM follows WHERE userId = ? AND followId = ?');
      for (const other of others) {
        unFollow.run(userId, other);
        takeBackNotice(call.service, other, userId);
      }
      return {};
    }),

    on(api.addToBlacklist, (data, call) => {
      const { userId, others } = findOthers(call, data.black_user_id);
      const add = sql(call.service.db, 'INSERT OR IGNORE INTO blacklists VALUES (?, ?)');
      for (const other of others) add.run(userId, other);
      return { blacklists: blockedBy(call, userId) };
    }),

    on(api.removeFromBlacklist, (data, call) => {
      const { userId, others } = findOthers(call, data.black_user_id);
      const remove = sql(call.service.db, 'DELETE FROM blacklists WHERE userId = ? AND blackUserId = ?');
      for (const other of others) remove.run(userId, other);
      return { blacklists: blockedBy(call, userId) };
    }),

    on(api.users.checkBlacklist, (data, call) => ({
      isBlacklist: blocks(call, whole(data.toUserId), call.requireUser()),
    })),
  ],

  routes: serveNameCards,
  samples: [addFollows, addCovers],
};
