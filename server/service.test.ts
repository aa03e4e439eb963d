/** The service over real HTTP, asked with the app's own cipher. */
import { mkdtempSync, readFileSync, rmSync, statSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';

import { makeNameCardId } from '@/models/nameCardId';
import { api, extraApi } from './endpoints';
import { features } from './features';
import { createService, type RunningService } from './service';
import { askAs, sendFile, signInAs, type TestPerson } from './testCaller';
import { addWorks, type NewWorks } from './features/works/records';

const folder = mkdtempSync(join(tmpdir(), 'quillet-service-'));
let time = (Date.now() / 1000) | 0;
let running: RunningService;
let author: TestPerson;
let reader: TestPerson;

const start = () => createService({ dataFolder: folder, port: 0, now: () => time });

beforeAll(async () => {
  running = await start();
  author = signInAs(running, 2);
  reader = signInAs(running, 3);
});

afterAll(async () => {
  await running.close();
  rmSync(folder, { recursive: true });
});

const signedOut = (path: string, data?: object) => askAs(running)(path, data);

const publish = (works: Partial<NewWorks> = {}) =>
  addWorks(running.service, {
    userId: author.user_id,
    createdAt: time,
    images: [{ image: '/samples/none.jpg', width: 3, height: 4 }],
    ...works,
  });

describe('signing in', () => {
  test('the password of the account for trying the app leads to a whole login record', async () => {
    const { testMobile, testPassword } = running.service.settings;
    await expect(signedOut(api.login, { mobile: testMobile, password: 'wrong' })).rejects.toThrow('密码不正确');
    const { user } = await signedOut(api.login, { mobile: testMobile, password: testPassword });
    expect(user).toMatchObject({ user_id: 1, userid: 1, chatId: expect.stringMatching(/^1-/), blacklists: [] });
    const ask = askAs(running, 1, user.token);
    for (const [path, data] of [
      [api.getUserInfo],
      [api.profile],
      [api.userHome, { user_id: 1 }],
      [api.users.info, { user_id: 1 }],
    ] as const) {
      expect((await ask(path, data)).user).toMatchObject({
        token: user.token,
        chatId: user.chatId,
        mobile: testMobile,
      });
    }
    expect((await signedOut(api.users.info, { user_id: 1 })).user).not.toHaveProperty('token');
    expect((await signedOut(api.users.info, { encryptId: makeNameCardId(1) })).user.user_id).toBe(1);
  });

  test("somebody else's id, a wrong token and a banned account are signed out", async () => {
    for (const ask of [askAs(running, 1, reader.token), askAs(running, reader.user_id, 'guess'), signedOut]) {
      await expect(ask(api.users.follow, { follow_id: 5 })).rejects.toThrow('请先登录');
      await expect(ask(api.getUserInfo)).rejects.toMatchObject({ forceLogout: true });
    }
    const banned = signInAs(running, 12);
    running.service.db.exec('UPDATE users SET banned = 1 WHERE id = 12');
    await expect(banned.ask(api.users.follow, { follow_id: 5 })).rejects.toThrow('请先登录');
    await expect(banned.ask(api.getUserInfo)).rejects.toMatchObject({ banned: true });
  });

  test('tokens and passwords are not in the database', () => {
    const { db, settings } = running.service;
    const kept = JSON.stringify([db.prepare('SELECT * FROM sessions').all(), db.prepare('SELECT * FROM users').all()]);
    expect(kept).not.toContain(reader.token);
    expect(kept).not.toContain(settings.testPassword);
    expect(statSync(join(folder, 'settings.json')).mode & 0o077).toBe(0);
  });
});

describe('works', () => {
  test('only the author changes or deletes a work', async () => {
    const works_id = publish();
    for (const path of [api.works.setPublic, api.worksDelete]) {
      await expect(reader.ask(path, { works_id, public: false })).rejects.toThrow('只能修改自己的作品');
      await expect(signedOut(path, { works_id })).rejects.toThrow('请先登录');
    }
    await author.ask(api.worksDelete, { works_id });
    await expect(reader.ask(api.worksDetail, { works_id })).rejects.toThrow('没有找到该内容');
  });

  test('a private work shows to its author alone, whatever the way to it', async () => {
    const secret = '只给自己看的话';
    const works_id = publish({ title: secret, tags: [secret, '诗词'], featured: 1 });
    await reader.ask(api.works.addFavorite, { works_id });
    await reader.ask(api.users.follow, { follow_id: author.user_id });
    const { comment } = await reader.ask(api.worksCommentPost, { works_id, content: '第一' });
    const ways: [path: string, data: object][] = [
      [api.works.works, {}],
      [api.followWorks, {}],
      [api.works.favorites, {}],
      ...['热门', '最新', '精选', '诗词', secret].map((tags): [string, object] => [
        api.works.search,
        { tags, type: 'system' },
      ]),
      [api.works.search, { tags: secret, type: 'keywords' }],
      [api.works.searchZhonghua, { tags: secret, systemTags: secret }],
      [api.userHome, { user_id: author.user_id }],
      [api.userHome, { user_id: reader.user_id, type: 2 }],
      [api.userHome, { user_id: author.user_id, type: 3 }],
      [api.topics.search, { tags: secret }],
      [extraApi.searchAll, { keywords: secret }],
      [extraApi.searchAll, { keywords: author.username }],
    ];
    const seen = async () => {
      const answers = await Promise.all(ways.map(([path, data]) => reader.ask(path, data)));
      return answers.map((answer) => JSON.stringify(answer).includes(`"title":"${secret}"`));
    };
    expect(await seen()).toEqual(ways.map(([, data]) => !('type' in data && data.type === 3)));

    await author.ask(api.works.setPublic, { works_id, public: false });
    expect(await seen()).toEqual(ways.map(() => false));
    const single = [
      api.worksDetail,
      api.worksDigg,
      api.worksDiggList,
      api.worksComment,
      api.worksCommentPost,
      api.works.addFavorite,
      api.works.updateViews,
      api.works.tipUsers,
      api.works.templates,
    ];
    for (const path of single) {
      await expect(reader.ask(path, { works_id, content: '你好' })).rejects.toThrow('没有找到该内容');
    }
    await expect(reader.ask(api.works.commentLikes, { comment_id: comment.id })).rejects.toThrow('没有找到该内容');

    const own = await author.ask(api.userHome, { user_id: author.user_id, type: 3 });
    expect(own).toMatchObject({ privates: 1, works: [{ id: works_id, public: false }] });
    expect((await author.ask(api.worksDetail, { works_id })).works.title).toBe(secret);
  });

  test('a feed brings every work once, with page numbers or with the ids it has shown', async () => {
    const total = running.service.db.prepare('SELECT COUNT(*) FROM works WHERE isPublic = 1').pluck().get();
    const byPage = new Set<number>();
    const byIds = new Set<number>();
    for (let page = 1; page < 20; page++) {
      for (const { id } of (await reader.ask(api.works.works, { page })).works) byPage.add(id);
      const ignoreIds = [...byIds];
      const { works } = await reader.ask(api.works.search, { page, ignoreIds, tags: '热门' });
      expect(works.filter(({ id }: { id: number }) => byIds.has(id))).toEqual([]);
      for (const { id } of works) byIds.add(id);
    }
    expect([byPage.size, byIds.size]).toEqual([total, total]);
    const again = await reader.ask(api.works.search, { page: 1, ignoreIds: [...byIds], tags: '热门' });
    expect(again.works).toHaveLength(20);

    const longAgo = Array.from({ length: 2000 }, (_, place) => 1_000_000 + place);
    const { works } = await reader.ask(api.works.search, { page: 90, ignoreIds: [...longAgo, ...byIds], tags: '热门' });
    expect(works).toEqual([]);
  });

  test('what is new since the first page comes with a refresh, at the top, and not among older works', async () => {
    const idsOf = async (page: number, ignoreIds: number[]): Promise<number[]> =>
      (await reader.ask(api.works.search, { page, ignoreIds, tags: '最新' })).works.map(({ id }: { id: number }) => id);
    const first = await idsOf(1, []);
    const fresh = publish();
    running.service.db.prepare('UPDATE works SET createdAt = createdAt + 5 WHERE id = ?').run(fresh);

    const second = await idsOf(2, first);
    expect(second).toHaveLength(20);
    expect(second).not.toContain(fresh);
    expect((await idsOf(1, [...first, ...second]))[0]).toBe(fresh);
  });

  test.each([
    ['春眠', true],
    ['不觉晓', true],
    ['晓', true],
    ['眠春', false],
    ['spr', true],
    ['pring', false],
    ['西湖 春眠', true],
    ['西湖 冬天', false],
    ['砚秋 晨读', true],
    ['晨读2026', false],
  ])('a search for "%s" finds the work: %s', async (tags, isFound) => {
    const works_id = publish({ title: '春眠不觉晓', description: '西湖 Spring', tags: ['晨读'] });
    const { works } = await reader.ask(api.works.search, { tags, type: 'keywords' });
    expect(works.some(({ id }: { id: number }) => id === works_id)).toBe(isFound);
  });

  test('likes, favourites, comments and replies are counted and told to whom they concern', async () => {
    const works_id = publish();
    for (let times = 0; times < 2; times++) {
      await expect(reader.ask(api.worksDigg, { works_id, type: 'add' })).resolves.toEqual({ isDigg: true, digg: 1 });
    }
    const { comment } = await reader.ask(api.worksCommentPost, { works_id, content: ' 好 ', reply_id: 0 });
    await author.ask(api.worksCommentPost, { works_id, content: '谢谢', reply_id: comment.id });
    const { works } = await reader.ask(api.worksDetail, { works_id });
    expect(works).toMatchObject({
      digg: 1,
      isDigg: true,
      isCommented: true,
      isFavorite: false,
      comments: { total: 2 },
    });
    const { comments } = await signedOut(api.worksComment, { works_id, page: 1 });
    expect(comments).toMatchObject([
      {
        content: '好',
        replyList: [{ content: '谢谢', root_id: comment.id, reply: { user: { username: reader.username } } }],
      },
    ]);
    const { notifications } = await author.ask(api.messages.getNotifications);
    const types = notifications.filter((notice: any) => notice.message.works.id === works_id);
    expect(types.map((notice: any) => notice.message.type)).toEqual(['works-like', 'works-comment']);

    await expect(author.ask(api.worksCommentDelete, { comment_id: comment.id })).rejects.toThrow('只能删除自己的评论');
    await reader.ask(api.worksCommentDelete, { comment_id: comment.id });
    await reader.ask(api.worksDigg, { works_id, type: 'remove' });
    const after = await reader.ask(api.worksDetail, { works_id });
    expect(after.works).toMatchObject({ digg: 0, comments: { total: 0 }, latestComments: [] });
  });
});

test('a like counts for its day, week and month, and no more when it is taken back', async () => {
  const works_id = publish();
  const counts = async () => {
    const { daily, weekly, monthly, currentUserLikes } = await author.ask(api.users.rank);
    const listed = [daily, weekly, monthly].map((people) => people.find(({ user_id }: any) => user_id === author.user_id)?.likes ?? 0);
    expect(listed).toEqual([currentUserLikes.daily, currentUserLikes.weekly, currentUserLikes.monthly]);
    return listed;
  };
  const before = await counts();
  await reader.ask(api.worksDigg, { works_id, type: 'add' });
  expect(await counts()).toEqual(before.map((likes) => likes + 1));
  await reader.ask(api.worksDigg, { works_id, type: 'remove' });
  expect(await counts()).toEqual(before);
});

test('people are found, followed and blocked', async () => {
  const me = signInAs(running, 7);
  const { users } = await me.ask(api.users.search, { keywords: '星野', page: 1 });
  expect(users).toMatchObject([{ user_id: 11, username: '何星野' }]);
  await me.ask(api.users.unFollow, { follow_id: 8 });
  expect((await me.ask(api.users.info, { user_id: 8 })).user.hasFollowed).toBe(false);
  await me.ask(api.users.follow, { follow_id: [8, 7] });
  const { follows } = await me.ask(api.users.getFollows, { page: 1 });
  expect(follows[0]).toMatchObject({ user_id: 8, hasFollowed: true });
  const idsOf = (people: { user_id: number }[]) => people.map(({ user_id }) => user_id).sort();
  const mobiles = [String(Number(running.service.settings.testMobile) + 7)];
  expect((await me.ask(api.users.searchByMobiles, { mobiles })).users).toMatchObject([{ user_id: 8, mobile: mobiles[0] }]);
  const { followeds } = await me.ask(api.users.getFolloweds, { page: 1 });
  const { friends } = await me.ask(api.users.getFriends);
  expect(idsOf(friends)).toEqual(idsOf(follows).filter((id) => idsOf(followeds).includes(id)));
  const near = await me.ask(api.users.search, { keywords: '', geolocation: { longitude: 91.1, latitude: 29.6 } });
  expect(near.users[0].username).toBe('周行云');

  await expect(me.ask(api.addToBlacklist, { black_user_id: 8 })).resolves.toEqual({ blacklists: [8] });
  const blocked = signInAs(running, 8);
  await expect(blocked.ask(api.users.checkBlacklist, { toUserId: 7 })).resolves.toEqual({ isBlacklist: true });
  for (const list of [api.works.works, api.followWorks]) {
    const { works } = await me.ask(list, { page: 1 });
    expect(works.filter(({ user }: any) => user?.user_id === 8)).toEqual([]);
  }
  expect(await me.ask(api.userHome, { user_id: 8 })).toMatchObject({ works: [], total: 0, isBlacklist: true, user: { user_id: 8 } });
  const suggested = await me.ask(api.users.recommend, { nums: 50 });
  expect(idsOf(suggested.users)).not.toContain(8);
});

test('a check-in counts once a day and the row breaks with a day left out', async () => {
  const { user_id: userId, ask } = signInAs(running, 5);
  running.service.db.prepare('DELETE FROM checkIns WHERE userId = ?').run(userId);
  await expect(ask(extraApi.checkInRecord)).resolves.toEqual({ data: { sign_day: 0, this_day_sign_in: false } });
  const started = time;
  for (const days of [0, 1, 2]) {
    time = started + days * 86400;
    await expect(ask(extraApi.checkIn)).resolves.toEqual({ data: { sign_day: days + 1, this_day_sign_in: true } });
  }
  await expect(ask(extraApi.checkIn)).rejects.toMatchObject({ msg: '今天已经签到过了' });
  time = started + 4 * 86400;
  await expect(ask(extraApi.checkInRecord)).resolves.toMatchObject({ data: { sign_day: 0 } });
  await expect(ask(extraApi.userStars, { user_id: userId })).resolves.toEqual({ data: 3 });
  time = started;
});

test.each([
  [30.25, 120.17, '浙江省', '杭州市'],
  [39.92, 116.4, '北京市', '北京市'],
])('the place at %d, %d is %s %s', async (lat, lng, province, city) => {
  const { location } = await signedOut(extraApi.reverseGeocoding, { lat, lng });
  expect(location.addressComponent).toMatchObject({ country: '中国', province, city });
});

test('no place in the middle of an ocean', () =>
  expect(signedOut(extraApi.reverseGeocoding, { lat: 0, lng: -150 })).rejects.toThrow('没有获取到地址信息'));

describe('what people send in', () => {
  const hostile = `'; DROP TABLE users; -- " % _ \\ <script>`;

  test('text that looks like SQL is only text', async () => {
    const count = () => running.service.db.prepare('SELECT COUNT(*) FROM users').pluck().get();
    const before = count();
    const works_id = publish({ tags: [hostile], title: hostile });
    for (const type of ['keywords', 'tags', 'system']) {
      const { works } = await reader.ask(api.works.search, { tags: hostile, type, systemTags: hostile });
      expect(works.map(({ id }: any) => id)).toEqual([works_id]);
    }
    expect((await reader.ask(api.users.search, { keywords: hostile })).users).toEqual([]);
    expect((await reader.ask(api.works.search, { tags: '%', type: 'keywords' })).works).toEqual([]);
    await reader.ask(api.worksCommentPost, { works_id, content: hostile });
    expect((await reader.ask(api.worksComment, { works_id })).comments[0].content).toBe(hostile);
    expect(count()).toBe(before);
  });

  test('fields of the wrong kind are refused or ignored, never an accident', async () => {
    const odd = [null, {}, [{}], -1, 1e99];
    const accident = jest.spyOn(console, 'error').mockImplementation();
    const fields =
      'page user_id follow_id tags type systemTags ignoreIds works_id comment_id reply_id content imageFiles mentions ' +
      'keywords geolocation mobile code mobiles lastId lat lng elementIds tag message pushDeviceId public worksType';
    const paths = features.flatMap(({ endpoints = [] }) => endpoints.map(({ path }) => path)).filter((path) => path !== api.logout);
    for (const value of odd) {
      const data = Object.fromEntries(fields.split(' ').map((field) => [field, value]));
      await Promise.allSettled(paths.map((path) => reader.ask(path, data)));
    }
    expect(accident).not.toHaveBeenCalled();
    accident.mockRestore();
  });

  test.each([
    ['a text', { keywords: 'a'.repeat(20_000) }],
    ['a list', { message: Array.from({ length: 5000 }, () => 1) }],
    ['a list within another', { geolocation: [{ deep: Array.from({ length: 5000 }, () => 1) }] }],
  ])('%s that is too long is refused by every endpoint that needn\'t take it', async (_what, data) => {
    for (const path of [api.users.search, api.messages.setReadNotifications, api.getConfig]) {
      await expect(signedOut(path, data)).rejects.toThrow('内容太多了');
    }
  });

  test('a request that is too large is refused before it is opened', async () => {
    await expect(signedOut(api.users.search, { keywords: 'a'.repeat(2_000_000) })).rejects.toThrow('内容太多了');
  });

  test('a request that another key signed is refused', async () => {
    const { service, address } = running;
    const stranger = { address, service: { ...service, settings: { ...service.settings, signingConstant: 'other' } } };
    await expect(askAs(stranger as RunningService)(api.getConfig)).rejects.toThrow('请求无效');
    const body = JSON.stringify({ _sign: 1, _data: null });
    const reply = await fetch(address + api.getConfig, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body,
    });
    expect(await reply.json()).toMatchObject({ result: 'fail' });
  });
});

describe('files', () => {
  const picture = () => sharp({ create: { width: 600, height: 300, channels: 3, background: '#c33' } });

  const send = (bytes: Uint8Array | string, name: string, person: { user_id: number; token: string } = reader) =>
    sendFile(running, person, { bytes, name, scene: '../../chat' });

  /** As typed, without the tidying that `fetch` does. */
  const status = (path: string) =>
    new Promise<number | undefined>((resolve, reject) => {
      const { port } = new URL(running.address);
      request({ port, path }, (reply) => resolve(reply.resume().statusCode))
        .on('error', reject)
        .end();
    });

  test('a picture is kept under a name of our own and comes back smaller when asked', async () => {
    const { uri } = await send(await picture().png().toBuffer(), '../../../evil.html');
    expect(uri).toMatch(/\/uploads\/[0-9a-f]{2}\/[0-9a-f]{30}\.png$/);
    const small = await fetch(`${uri}?x-oss-process=image%2Fresize%2Cw_200%2Fquality%2Cq_70%2Fformat%2Cwebp`);
    expect(small.headers.get('access-control-allow-origin')).toBe('*');
    expect(small.headers.get('cache-control')).toContain('immutable');
    const made = await sharp(Buffer.from(await small.arrayBuffer())).metadata();
    expect(made).toMatchObject({ format: 'webp', width: 200, height: 100 });
    const large = await fetch(`${uri}?x-oss-process=image/resize,w_99999`);
    expect(await sharp(Buffer.from(await large.arrayBuffer())).metadata()).toMatchObject({ format: 'png', width: 600 });
    const covering = await fetch(`${uri}?x-oss-process=image/resize,m_mfit,w_100,h_100/quality,q_95`);
    expect(await sharp(Buffer.from(await covering.arrayBuffer())).metadata()).toMatchObject({ width: 200, height: 100 });
  });

  test('sample works come with their pictures, and with what these were made of', async () => {
    const { works } = await signedOut(api.works.works, { page: 1 });
    const sample = works.find(({ image }: any) => image.includes('/samples/works/'));
    const drawn = await sharp(Buffer.from(await (await fetch(sample.image)).arrayBuffer())).metadata();
    expect(drawn).toMatchObject({ format: 'jpeg', width: sample.width, height: sample.height });
    const { template } = await signedOut(api.works.templates, { works_id: sample.id, imageIdx: 0 });
    const files = JSON.stringify(template).match(/http[^"]+/g)!;
    for (const file of files) expect([file, (await fetch(file)).status]).toEqual([file, 200]);
  });

  test.each([
    ['a page', '<html><script>alert(1)</script>', 'a.jpg'],
    ['a drawing that can hold scripts', '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>', 'a.png'],
    ['nothing', '', 'a.jpg'],
  ])('%s is no picture', async (_what, content, name) => {
    expect(await send(content, name)).toMatchObject({ result: 'fail' });
  });

  test("files come from signed-in people, and a comment takes only its author's own", async () => {
    const bytes = await picture().jpeg().toBuffer();
    expect(await send(bytes, 'a.jpg', { user_id: reader.user_id, token: 'guess' })).toMatchObject({
      message: '请先登录',
    });
    const { uri } = await send(bytes, 'a.jpg');
    const works_id = publish();
    const { comment } = await reader.ask(api.worksCommentPost, { works_id, imageFiles: [uri, '/etc/passwd'] });
    expect(comment.attachments).toEqual([
      { type: 'image', uri: expect.any(String), uri_large: uri, width: 600, height: 300 },
    ]);
    await expect(author.ask(api.worksCommentPost, { works_id, imageFiles: [uri] })).rejects.toThrow('请输入评论内容');
  });

  test.each([
    '/uploads/../settings.json',
    '/uploads/..%2Fsettings.json',
    '/uploads/..%2Fprivate.png?x-oss-process=image/resize,w_9',
    '/samples/%2e%2e/%2e%2e/package.json',
    '/uploads/',
  ])('%s leads nowhere', async (path) => {
    await picture().png().toFile(join(folder, 'private.png'));
    expect(await status(path)).toBeGreaterThanOrEqual(400);
  });
});

test('the browser gets what it needs to reach the service, at the address it came by', async () => {
  const script = await (await fetch(`${running.address}/settings.js`)).text();
  const settings = JSON.parse(script.replace(/^window.__QUILLET_SETTINGS__ = |;\n$/g, ''));
  const { aesKey, signingConstant, testPassword } = running.service.settings;
  expect(settings).toMatchObject({ apiHost: running.address, aesKey, signingConstant });
  expect(script).not.toContain(testPassword);
  const pages = [
    'siteHost/agreement.html',
    'siteHost/privacy.html',
    'starIcons/l1-big.png',
    'defaultUserAvatar',
    'watermark',
  ];
  for (const page of pages) {
    const address = page.replace(/^\w+/, (name) => settings[name]);
    expect([address, (await fetch(address)).status]).toEqual([address, 200]);
  }
});

test('the page is shown in no other page, and to nobody who came by a foreign name', async () => {
  const { port } = new URL(running.address);
  const ask = (host: string) =>
    new Promise<[number, unknown]>((resolve, reject) => {
      request({ port, path: '/settings.js', headers: { host } }, (reply) =>
        resolve([reply.resume().statusCode!, reply.headers['content-security-policy']]),
      )
        .on('error', reject)
        .end();
    });
  const policy = "frame-ancestors 'self'";
  expect(await ask(`localhost:${port}`)).toEqual([200, policy]);
  expect(await ask('pictures.example')).toEqual([421, policy]);
});

test('everything is still there after a restart', async () => {
  const works_id = publish({ title: '明天见' });
  await reader.ask(api.worksDigg, { works_id, type: 'add' });
  const secrets = readFileSync(join(folder, 'settings.json'), 'utf8');
  const count = running.service.db.prepare('SELECT COUNT(*) FROM works').pluck().get();
  await running.close();
  running = await start();
  expect(readFileSync(join(folder, 'settings.json'), 'utf8')).toBe(secrets);
  expect(running.service.db.prepare('SELECT COUNT(*) FROM works').pluck().get()).toBe(count);
  const { works } = await askAs(running, reader.user_id, reader.token)(api.worksDetail, { works_id });
  expect(works).toMatchObject({ title: '明天见', isDigg: true });
});
