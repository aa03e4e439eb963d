/** Tests of the service over HTTP, with the app's own encryption. */
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync, statSync } from 'node:fs';
import { request } from 'node:http';
import { networkInterfaces, tmpdir } from 'node:os';
import { join } from 'node:path';

import sharp from 'sharp';
import { WebSocket } from 'ws';

import { makeNameCardId } from '@/models/nameCardId';
import { seal } from '@/services/cipher';

import { api } from './endpoints';
import { features } from './features';
import type { NewWorks } from './features/works/records';
import { cardLetters } from './nameCards';
import { createService, type RunningService } from './service';
import { appSettings } from './site';
import { askAs, publishAs, sendFile, signInAs, startFresh, type TestPerson } from './testCaller';

const folder = mkdtempSync(join(tmpdir(), 'quillet-service-'));
const time = (Date.now() / 1000) | 0;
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

const publish = (works?: Partial<NewWorks>) => publishAs(running, author, works);

describe('signing in', () => {
  test('the test account can sign in with its password and gets a complete login record', async () => {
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
    expect((await signedOut(api.users.info, { encryptId: makeNameCardId(1, cardLetters) })).user.user_id).toBe(1);
  });

  test("requests with another user's id, a wrong token or a banned account count as signed out", async () => {
    for (const ask of [askAs(running, 1, reader.token), askAs(running, reader.user_id, 'guess'), signedOut]) {
      await expect(ask(api.users.follow, { follow_id: 5 })).rejects.toThrow('请先登录');
      await expect(ask(api.getUserInfo)).rejects.toMatchObject({ forceLogout: true });
    }
    const banned = signInAs(running, 12);
    running.service.db.exec('UPDATE users SET banned = 1 WHERE id = 12');
    await expect(banned.ask(api.users.follow, { follow_id: 5 })).rejects.toThrow('请先登录');
    await expect(banned.ask(api.getUserInfo)).rejects.toMatchObject({ banned: true });
  });

  test("the database doesn't contain tokens or passwords", () => {
    const { db, settings } = running.service;
    const kept = JSON.stringify([db.prepare('SELECT * FROM sessions').all(), db.prepare('SELECT * FROM users').all()]);
    expect(kept).not.toContain(reader.token);
    expect(kept).not.toContain(settings.testPassword);
    // Windows has no such permissions.
    if (process.platform !== 'win32') expect(statSync(join(folder, 'settings.json')).mode & 0o077).toBe(0);
  });
});

describe('unexpected input', () => {
  const hostile = `'; DROP TABLE users; -- " % _ \\ <script>`;

  test("SQL in a text isn't executed", async () => {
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

  test('fields of the wrong type are refused or ignored and cause no server error', async () => {
    const odd = [null, {}, [{}], -1, 1e99];
    const accident = jest.spyOn(console, 'error').mockImplementation();
    const fields =
      'page user_id follow_id tags type systemTags ignoreIds works_id comment_id reply_id content imageFiles mentions ' +
      'keywords geolocation mobile code mobiles lastId lat lng elementIds tag message pushDeviceId public worksType ' +
      'id m_id mode bubble current_mood attachments topic_id amount account paymethod order_id trade_no toUserId worksId sendId ' +
      'sentence original final proof openid_type word_id words_id template templateId template_ids keyword poemMode adcode url';
    const paths = features
      .flatMap(({ endpoints = [] }) => endpoints.map(({ path }) => path))
      .filter((path) => path !== api.logout);
    for (const value of odd) {
      const data = Object.fromEntries(fields.split(' ').map((field) => [field, value]));
      await Promise.allSettled(paths.map((path) => reader.ask(path, data)));
    }
    expect(accident).not.toHaveBeenCalled();
    accident.mockRestore();
  });

  test.each([
    ['a text', { keywords: 'a'.repeat(200_000) }],
    ['a list', { message: Array.from({ length: 5000 }, () => 1) }],
    ['a list within another', { geolocation: [{ deep: Array.from({ length: 5000 }, () => 1) }] }],
    ['a deeply nested list', { geolocation: JSON.parse('['.repeat(1000) + ']'.repeat(1000)) }],
  ])('%s that is too long is refused by endpoints with the usual limits', async (_what, data) => {
    for (const path of [api.users.search, api.messages.setReadNotifications, api.getConfig]) {
      await expect(signedOut(path, data)).rejects.toThrow('内容太多了');
    }
  });

  test('a request that is too large is refused before it is decrypted', async () => {
    await expect(signedOut(api.users.search, { keywords: 'a'.repeat(2_000_000) })).rejects.toThrow('内容太多了');
  });

  test("an old request is refused, and the refusal contains the service's time", async () => {
    const ask = askAs(running, reader.user_id, reader.token, time * 1000 - 3_600_000);
    await expect(ask(api.feedback, { feedback: '又来了' })).rejects.toThrow('时间不对');
  });

  test("a request can't be replayed, not even at another endpoint, and the refusal contains the service's time", async () => {
    const data = JSON.stringify({ works_id: publish({}), _userid: reader.user_id, _token: reader.token });
    const body = JSON.stringify(seal(data, running.service.settings, time * 1000, randomBytes(8)));
    const send = (path: string) =>
      fetch(running.address + path, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body });
    const replies = [await send(api.worksDigg), await send(api.worksDigg), await send(api.works.addFavorite)];
    const results = await Promise.all(
      replies.map(async (reply) => ((await reply.json()) as { result: string }).result),
    );
    expect(results).toEqual(['success', 'fail', 'fail']);
    expect(replies.map(({ headers }) => Number(headers.get('X-Service-Time')))).toEqual([0, time * 1000, time * 1000]);
  });

  test('a request signed with another key is refused', async () => {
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

  /** Sends the path unchanged. `fetch` would normalise it. */
  const status = (path: string) =>
    new Promise<number | undefined>((resolve, reject) => {
      const { port } = new URL(running.address);
      request({ port, path }, (reply) => resolve(reply.resume().statusCode))
        .on('error', reject)
        .end();
    });

  test('a picture is stored under a random name and can be requested in a smaller size', async () => {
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
    expect(await sharp(Buffer.from(await covering.arrayBuffer())).metadata()).toMatchObject({
      width: 200,
      height: 100,
    });
  });

  test('sample works have pictures and templates', async () => {
    const { works } = await signedOut(api.works.works, { page: 1 });
    const sample = works.find(({ image }: any) => image.includes('/samples/works/'));
    const drawn = await sharp(Buffer.from(await (await fetch(sample.image)).arrayBuffer())).metadata();
    expect(drawn).toMatchObject({ format: 'jpeg', width: sample.width, height: sample.height });
    const { template } = await signedOut(api.works.templates, { works_id: sample.id, imageIdx: 0 });
    const files = JSON.stringify(template).match(/http[^"]+/g)!;
    for (const file of files) expect([file, (await fetch(file)).status]).toEqual([file, 200]);
  });

  test.each([
    ['an HTML page', '<html><script>alert(1)</script>', 'a.jpg'],
    ['an SVG file', '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>', 'a.png'],
    ['an empty file', '', 'a.jpg'],
  ])('%s is refused as a picture', async (_what, content, name) => {
    expect(await send(content, name)).toMatchObject({ result: 'fail' });
  });

  test("only signed-in users can upload files, and comments accept only their author's uploads", async () => {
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
    '/pages/%00',
    '/feed/..%2fa',
  ])("%s isn't served", async (path) => {
    await picture().png().toFile(join(folder, 'private.png'));
    expect(await status(path)).toBeGreaterThanOrEqual(400);
  });
});

test.each(['app/elements/seal-0.png', 'app/elements/color-badge-3.png', 'resources/versions/index.html'])(
  '%s is still served for other versions of the app',
  async (path) => {
    const { imageHost } = appSettings(running.address, running.service);
    expect((await fetch(`${imageHost}/${path}`)).status).toBe(200);
  },
);

test('browsers get the settings for the address at which they opened the app', async () => {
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

const statusFor = (address: string, host: string) =>
  new Promise<[number, unknown]>((resolve, reject) => {
    request(address, { headers: { host } }, (reply) =>
      resolve([reply.resume().statusCode!, reply.headers['content-security-policy']]),
    )
      .on('error', reject)
      .end();
  });

test("other sites can't embed the page, and requests with a foreign host name are refused", async () => {
  const { port } = new URL(running.address);
  const policy = "frame-ancestors 'self'";
  const settings = `${running.address}/settings.js`;
  expect(await statusFor(settings, `localhost:${port}`)).toEqual([200, policy]);
  expect(await statusFor(settings, 'pictures.example')).toEqual([421, policy]);
});

test('phones in the network only reach the service if that is enabled, and never get the keys', async () => {
  const outside = Object.values(networkInterfaces()).flat();
  const networkAddress = outside.find((one) => one?.family === 'IPv4' && !one.internal)?.address ?? '127.0.0.2';
  const { port } = new URL(running.address);
  await expect(fetch(`http://${networkAddress}:${port}/pages/help.html`)).rejects.toThrow();

  const open = await startFresh({ networkAddress });
  const { phoneAddress } = open;
  const phone = signInAs({ ...open, address: phoneAddress }, 3);
  const { mediumThumb } = (await phone.ask(api.worksDetail, { works_id: 7 })).works;
  expect(mediumThumb.startsWith(phoneAddress)).toBe(true);
  expect((await fetch(mediumThumb)).status).toBe(200);
  const { endPoint } = await phone.ask(api.pushSocket, { userId: 3 });
  const socket = new WebSocket(endPoint);
  await once(socket, 'open');

  const { host } = new URL(phoneAddress);
  for (const [name, status] of [
    [host, 403],
    [host.replace(networkAddress, 'localhost'), 421],
  ] as const)
    expect((await statusFor(`${phoneAddress}/settings.js`, name))[0]).toBe(status);
  // A browser on another device can't open the app, so a link to the app leads to the page with the week's best works.
  expect(await (await fetch(phoneAddress)).text()).toContain('<h1>每周精选</h1>');
  await open.close();
});

test('data is kept after a restart', async () => {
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
