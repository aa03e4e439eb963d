/**
 * Tests that a request that fails between two of its writes leaves the database unchanged, and succeeds when it is
 * repeated.
 */
import sharp from 'sharp';

import { afterWriting, atOnce } from './database';
import { api } from './endpoints';
import { features } from './features';
import type { RunningService } from './service';
import { publishAs, sendFile, signInAs, startFresh, type TestPerson } from './testCaller';

let running: RunningService;
let me: TestPerson;
let friend: TestPerson;
let picture: Buffer;
let code = '';
let time = Math.floor(Date.now() / 1000);

beforeAll(async () => {
  running = await startFresh({ now: () => time, sendSms: (_mobile, text) => void (code = /\d{6}/.exec(text)![0]) });
  [me, friend] = [signInAs(running, 3), signInAs(running, 2)];
  picture = await sharp({ create: { width: 40, height: 30, channels: 3, background: '#c33' } })
    .png()
    .toBuffer();
  jest.spyOn(console, 'error').mockImplementation();
});
afterAll(() => running.close());

const statements = () => Object.getPrototypeOf(running.service.db.prepare('SELECT 1'));

/** Makes a request fail at its nth write. */
async function endAt(number: number, ask: () => Promise<unknown>) {
  let writes = 0;
  const ways = (['run', 'get', 'all'] as const).map((way) => {
    const original = statements()[way];
    return jest.spyOn(statements(), way).mockImplementation(function (this: any, ...values: unknown[]) {
      if (!this.readonly && ++writes === number) throw new Error('The end');
      return original.apply(this, values);
    });
  });
  const isDone = await ask().then(
    () => true,
    () => false,
  );
  for (const way of ways) way.mockRestore();
  return { isDone, hasEnded: writes >= number };
}

/**
 * Returns all records of the database, except those that are kept even if a request fails: the counters of failed
 * attempts, and the notes about files that the next start must delete.
 */
function everything() {
  const { db } = running.service;
  const tables = db
    .prepare("SELECT name FROM sqlite_master WHERE type = 'table' AND sql NOT LIKE '%fts5%'")
    .pluck()
    .all() as string[];
  const kept = tables.filter(
    (name) => !['passwordTries', 'captchas', 'strayFiles', 'sqlite_sequence'].includes(name) && !name.includes('Text_'),
  );
  return Object.fromEntries(
    kept.map((name) => [
      name,
      JSON.stringify(db.prepare(`SELECT * FROM ${name}`).all(), (key, value) => (key === 'tries' ? 0 : value)),
    ]),
  );
}

function changedSince(before: ReturnType<typeof everything>) {
  const now = everything();
  return Object.keys(now).filter((table) => now[table] !== before[table]);
}

async function upload() {
  return (await sendFile(running, me, { bytes: picture })).uri as string;
}

async function codeFor(path: string, mobile: string) {
  // Skips the minute that must pass between two SMS codes.
  time += 100;
  await me.ask(path, { mobile });
  return { mobile, code };
}

const ownMobile = () => running.service.db.prepare('SELECT mobile FROM users WHERE id = 3').pluck().get() as string;

/** Request data for endpoints that need more than the usual fields. */
const requests: Record<string, () => object | Promise<object>> = {
  [api.works.publish]: async () => ({
    imageFiles: [await upload()],
    title: '雨',
    tags: '雨,夜',
    isPublic: true,
    publicationId: 'one',
    description: '@[a](id:2)',
    mentions: [{ id: 2 }],
  }),
  [api.works.forward]: () => ({ works_id: publishAs(running, friend), content: '看', comment: true, sendId: 'two' }),
  [api.worksDelete]: () => ({ works_id: publishAs(running, me) }),
  [api.works.setPublic]: () => ({ works_id: publishAs(running, me), public: false }),
  [api.worksCommentDelete]: async () => ({
    comment_id: (await me.ask(api.worksCommentPost, { works_id: publishAs(running, friend), content: '好' })).comment
      .id,
  }),
  [api.register]: async () => ({
    ...(await codeFor(api.sendVerify, '15500000001')),
    username: '新来的人',
    password: 'secret1',
    avatar: picture.toString('base64'),
  }),
  [api.checkVerify]: () => codeFor(api.sendVerify, ownMobile()),
  [api.sendVerify]: () => ({ mobile: '15500000002' }),
  [api.resetpwd]: async () => ({ ...(await codeFor(api.resetpwdSendVerify, ownMobile())), password: 'secret2' }),
  [api.login]: () => ({ mobile: running.service.settings.testMobile, password: running.service.settings.testPassword }),
  [api.changeMobile]: () => codeFor(api.changeMobileSendVerify, '15500000003'),
  [api.messages.setReadNotifications]: async () => {
    const works_id = publishAs(running, me);
    await friend.ask(api.worksDigg, { works_id });
    const { notifications } = await me.ask(api.messages.getNotifications);
    return { message: notifications.map(({ message, objId }: any) => ({ type: message.type, objId })) };
  },
};

/** Fields that many endpoints require. */
const usual = () => ({
  works_id: publishAs(running, friend),
  user_id: 2,
  follow_id: 2,
  black_user_id: 9,
  content: '你好',
  feedback: '你好',
  type: 'add',
  medias_id: 1,
  base64Str: picture.toString('base64'),
  username: '另一个名字',
  sex: 1,
  birthday: '1990-01-01',
  introduction: '我',
  pushDeviceId: 'phone',
  geolocation: { latitude: 30, longitude: 120 },
});

/** These endpoints end the user's session, so the tests don't call them like the others. */
const last: string[] = [api.logout, api.resetpwd, api.users.cancelAccount];
const paths = features
  .flatMap(({ endpoints = [] }) => endpoints.map(({ path }) => path))
  .filter((path) => !last.includes(path));

test.each([...paths, api.resetpwd])('%s', async (path) => {
  const data = await (requests[path] ?? usual)();
  const before = everything();
  for (let number = 1; ; number++) {
    const { isDone, hasEnded } = await endAt(number, () => me.ask(path, data));
    // After the handler's own writes, the only remaining ones delete unused files, which is repeated with the next
    // request.
    if (isDone || !hasEnded) break;
    expect(changedSince(before)).toEqual([]);
  }
});

test('a request that is repeated after a lost response is stored once', async () => {
  // The test of `resetpwd` has ended the earlier session.
  me = signInAs(running, 3);
  const works_id = publishAs(running, friend);
  const base64Str = picture.toString('base64');
  const once: [string, object][] = [
    [api.worksCommentPost, { works_id }],
    [api.works.forward, { works_id, comment: true }],
    [api.moodWall.publish, { current_mood: 1 }],
    [api.moodWall.postComment, { m_id: 1 }],
    [api.vellumora.postWorks, { id: 1 }],
    [api.vellumora.postComment, { works_id: 1 }],
    [api.users.createWords, {}],
    [api.feedback, { feedback: '你好' }],
    [api.report, { content: ['你好'], user_id: 2 }],
    [api.uploadLogo, { base64Str }],
    [api.uploadQR, { base64Str }],
    [api.users.uploadSticker, { base64Str }],
  ];
  for (const [path, data] of once) {
    const request = { content: '你好', sendId: `again ${path}`, ...data };
    await me.ask(path, request);
    const before = everything();
    await me.ask(path, request);
    expect([path, ...changedSince(before)]).toEqual([path]);
    // Earlier versions of the app don't send a `sendId`. Each of their requests counts as new.
    const words = path === api.feedback ? 'feedback' : 'content';
    for (const text of ['一', '二']) {
      const known = everything();
      await me.ask(path, { ...request, sendId: undefined, [words]: path === api.report ? [text] : text });
      expect([path, ...changedSince(known)]).not.toEqual([path]);
    }
  }
});

test('notifications are sent after the commit, and never when the request fails', () => {
  const { db } = running.service;
  const heard: number[] = [];
  const add = (day: number) => {
    afterWriting(db, () =>
      heard.push(db.prepare('SELECT COUNT(*) FROM checkIns WHERE userId = 3 AND day = ?').pluck().get(day) as number),
    );
    db.prepare('INSERT INTO checkIns VALUES (3, ?)').run(day);
  };
  expect(() => atOnce(db, () => [1, 1].forEach(add))).toThrow('UNIQUE');
  expect(heard).toEqual([]);
  atOnce(db, () => [1, 2].forEach(add));
  expect(heard).toEqual([1, 1]);
});
