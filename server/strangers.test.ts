/** Tests that no endpoint lets users read or change the private data of others. */
import { api } from './endpoints';
import { features } from './features';
import type { RunningService } from './service';
import { signInAs, startFresh } from './testCaller';

let running: RunningService;
beforeAll(async () => {
  running = await startFresh();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterAll(() => running.close());

const [owner, stranger] = [4, 5];
const secret = '只有我知道';
const mobile = '13912345678';
/** All records get the same id, so that each id field of a request refers to an existing record. */
const id = 4242;

const hidden: Record<string, Record<string, unknown>> = {
  works: { hashId: 'a', title: secret, isPublic: 0, templateOption: 1 },
  worksImages: { worksId: id, position: 0, image: `/${secret}.jpg`, width: 3, height: 4 },
  worksTemplates: { worksId: id, position: 0, template: `{"text":"${secret}"}` },
  compositions: { original: secret, final: secret, sentence: secret },
  feedbacks: { ownerId: owner, content: secret },
  notices: { type: 'system', subject: secret, content: secret },
  orders: { kind: 'donation', cents: 800, tradeNo: secret, sign: secret },
  ownPictures: { kind: 'sticker', path: `/${secret}.png`, subject: secret },
  ownSentences: { content: secret, source: secret },
  socialAccounts: { type: 'sina', account: secret },
  walletEntries: { kind: 'withdrawal', cents: 800, account: secret, reason: secret },
};
/** Records that everybody may read. */
const shown: typeof hidden = {
  comments: { worksId: 1, content: '大家好' },
  moods: { content: '大家好', kind: 1, bubble: 1 },
  moodComments: { moodId: id, authorId: owner, content: '大家好', isRead: 0 },
  talkTexts: { talkId: 1, content: '大家好' },
};

const request = {
  ...Object.fromEntries(['user_id', 'userId', 'toUserId', 'follow_id'].map((name) => [name, owner])),
  ...Object.fromEntries(['keyword', 'keywords', 'tags'].map((name) => [name, secret])),
  // prettier-ignore
  ...Object.fromEntries([
    'id', 'works_id', 'worksId', 'comment_id', 'm_id', 'message_id', 'feedback_id', 'words_id', 'order_id', 'qr_id',
    'logo_id', 'sticker_id',
  ].map((name) => [name, id])),
  content: '改了',
  public: true,
};

test("users can't read, change or delete the private data of others", async () => {
  const { db } = running.service;
  const columnsOf = (table: string) => db.prepare('SELECT name FROM pragma_table_info(?)').pluck().all(table);
  const own = Object.entries({ ...hidden, ...shown });
  for (const [table, fields] of own) {
    const usual = Object.entries({ id, userId: owner, createdAt: 1 }).filter(([name]) =>
      columnsOf(table).includes(name),
    );
    const row = { ...Object.fromEntries(usual), ...fields };
    const names = Object.keys(row);
    db.prepare(`INSERT INTO ${table} (${names}) VALUES (${names.map((name) => `@${name}`)})`).run(row);
  }
  db.exec('UPDATE works SET isPublic = 1 WHERE id = 1');
  db.prepare("UPDATE users SET mobile = ?, birthday = '1977-07-07' WHERE id = ?").run(mobile, owner);
  db.prepare('UPDATE userDetails SET showBirthday = 0, showAccounts = 0 WHERE userId = ?').run(owner);

  const told: unknown[] = [];
  const paths = features.flatMap(({ endpoints = [] }) => endpoints.map(({ path }) => path));
  for (const path of paths) {
    for (const type of ['system', 'remove', 1, 2, 3]) {
      // Sign in again for each request, because some endpoints end the session.
      const { ask } = signInAs(running, stranger);
      const answer = JSON.stringify(await ask(path, { ...request, type }).catch((refusal) => refusal));
      if ([secret, mobile, '1977-07-07'].some((word) => answer.includes(word))) told.push([path, type]);
    }
  }
  expect(told).toEqual([]);
  for (const [table, fields] of own) {
    const key = columnsOf(table).includes('id') ? 'id' : 'worksId';
    expect({ table, ...(db.prepare(`SELECT * FROM ${table} WHERE ${key} = ?`).get(id) as object) }).toMatchObject(
      fields,
    );
  }
  // The owner can read the same data.
  expect(await signInAs(running, owner).ask(api.works.templates, { works_id: id, imageIdx: 0 })).toMatchObject({
    template: { text: secret },
  });
});
