/** Tests of migrating databases from earlier versions. */
import { existsSync, mkdtempSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import type { Feature, Service } from './contracts';
import { openDatabase } from './database';
import { api } from './endpoints';
import { createService } from './service';
import { signInAs } from './testCaller';
import { bringUpToDate } from './updates';

let dataFolder: string;
const file = () => join(dataFolder, 'quillet.db');
const copy = () => `${file()}.before-update`;

beforeEach(() => {
  dataFolder = mkdtempSync(join(tmpdir(), 'quillet-old-'));
  const db = openDatabase(file());
  db.pragma('foreign_keys = OFF');
  db.exec(readFileSync(join(__dirname, 'firstDatabase.sql'), 'utf8'));
  db.close();
});
afterEach(() => rmSync(dataFolder, { recursive: true }));

test('databases of the first version are migrated, and nothing is added twice', async () => {
  for (const [person, likes] of [
    [8, 9],
    [9, 10],
  ]) {
    const running = await createService({ dataFolder, port: 0 });
    const { ask } = signInAs(running, person);
    for (const id of [1, 2, 3]) expect((await ask(api.worksDetail, { works_id: id })).works.images).toHaveLength(1);
    expect(running.service.db.prepare("SELECT COUNT(*) FROM users WHERE username = '林知夏'").pluck().get()).toBe(1);
    expect((await ask(api.worksDigg, { works_id: 2, type: 'add' })).digg).toBe(likes);
    expect(existsSync(copy())).toBe(false);
    await running.close();
  }
});

test('migrating removes publish settings, locations and deleted photos from public templates', async () => {
  const made = (city: object, defaultImage: object) => ({
    template: { components: { city: { data: { city } } }, defaultImage },
    ...{ elements: [], predefinedElements: [] },
  });
  const template = made({ default: '' }, { uri: 'login_background', width: 750, height: 1334 });
  const left = made({ default: '苏州', isSeen: true }, { uri: '/uploads/deleted.jpg' });
  const sent = { ...left, publicationId: 'a', choices: { geolocation: { longitude: 120.1 } } };
  const db = openDatabase(file());
  db.prepare('INSERT INTO worksTemplates VALUES (1, 0, ?)').run(JSON.stringify(sent));
  db.close();
  const { service, close } = await createService({ dataFolder, port: 0 });
  const kept = service.db.prepare('SELECT template FROM worksTemplates WHERE worksId = 1').pluck().get();
  await close();
  expect(JSON.parse(kept as string)).toEqual(template);
});

test('migrating rounds the positions of existing works', async () => {
  const db = openDatabase(file());
  db.exec('UPDATE works SET latitude = 31.23041, longitude = 121.47372 WHERE id = 1');
  db.close();
  const running = await createService({ dataFolder, port: 0 });
  const { works } = await signInAs(running, 8).ask(api.worksDetail, { works_id: 1 });
  await running.close();
  expect(works).toMatchObject({ latitude: 31.23, longitude: 121.47 });
});

test('migrating ends tips for existing reposts, which went to the user who had reposted the work', async () => {
  const db = openDatabase(file());
  db.exec('UPDATE works SET forwardId = 1 WHERE id = 2');
  db.close();
  const running = await createService({ dataFolder, port: 0 });
  const { ask } = signInAs(running, 8);
  const tips = [1, 2].map(async (works_id) => {
    const { works } = await ask(api.worksDetail, { works_id });
    const order = { paymethod: 'alipay', amount: 8, toUserId: works.user.user_id, worksId: works_id };
    return [
      works.allowTip,
      await ask(api.users.tipOrder, order).then(
        () => 'accepted',
        ({ message }) => message,
      ),
    ];
  });
  const answers = await Promise.all(tips);
  await running.close();
  expect(answers).toEqual([
    [true, 'accepted'],
    [false, '这件作品现在不能打赏'],
  ]);
});

test("without its database, the service doesn't start as long as there is a backup", async () => {
  renameSync(file(), copy());
  await expect(createService({ dataFolder, port: 0 })).rejects.toThrow(`rename ${copy()} to quillet.db`);
  expect(existsSync(file())).toBe(false);
  renameSync(copy(), file());
  await (await createService({ dataFolder, port: 0 })).close();
});

describe('a migration', () => {
  const notes: Feature = { name: 'notes', tables: ['CREATE TABLE notes (text TEXT)'] };
  const update = async (feature: Feature) => {
    const db = openDatabase(file());
    const read = (query: string) => db.prepare(query).pluck().all();
    try {
      await bringUpToDate({ db } as Service, [feature]);
      return read('SELECT text FROM notes');
    } finally {
      db.close();
    }
  };

  test('runs once, after the previous ones', async () => {
    const first = { ...notes, samples: [({ db }: Service) => void db.exec("INSERT INTO notes VALUES ('one')")] };
    const second: Feature = {
      name: 'notes',
      tables: [...notes.tables!, "ALTER TABLE notes ADD COLUMN colour TEXT NOT NULL DEFAULT 'red'"],
      samples: [...first.samples, ({ db }: Service) => void db.exec("INSERT INTO notes VALUES ('two', 'blue')")],
    };
    expect(await update(first)).toEqual(['one']);
    expect(await update(second)).toEqual(['one', 'two']);
    expect(await update(second)).toEqual(['one', 'two']);
  });

  test('that fails leaves the database unchanged, with a backup beside it', async () => {
    jest.spyOn(console, 'error').mockImplementation();
    await update(notes);
    const samples = [
      ({ db }: Service) => void db.exec("INSERT INTO notes VALUES ('half')"),
      async () => Promise.reject(new Error('no room')),
    ];
    await expect(update({ ...notes, samples })).rejects.toThrow('no room');
    expect(existsSync(copy())).toBe(true);
    expect(await update(notes)).toEqual([]);
  });

  test('on a full disk reports the full disk, although SQLite has already rolled it back', async () => {
    const fill = ({ db }: Service) => {
      db.exec('ROLLBACK');
      throw new Error('disk is full');
    };
    await expect(update({ ...notes, samples: [fill] })).rejects.toThrow('disk is full');
  });
});
