import type { FlowEntry } from '@/api/feed';
import type { RankEntry } from '@/api/people';

import { sql } from '../../database';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, signInAs, startFresh } from '../../testCaller';

let running: RunningService;
/** A Wednesday in the middle of a month: Tuesday is in the same week, and Sunday in the same month. */
let now = new Date(2030, 0, 16, 12).getTime() / 1000;

beforeAll(async () => {
  running = await startFresh({ now: () => now });
});
afterAll(() => running.close());

test('the ranking counts the likes of the current day and week', async () => {
  const [author, fan] = [signInAs(running, 5), signInAs(running, 6)];
  const { db } = running.service;
  db.exec('DELETE FROM worksLikes');
  const works = sql<{ id: number }>(db, 'SELECT id FROM works WHERE userId = 5 AND isPublic = 1 LIMIT 3').all();
  const like = (index: number, type = 'add') => fan.ask(api.worksDigg, { works_id: works[index].id, type });
  const read = async () => {
    const { daily, weekly, monthly, currentUserLikes } = await author.ask(api.users.rank);
    const likes = [daily, weekly, monthly].map((list: RankEntry[]) =>
      list.map((entry) => [entry.user_id, entry.rank, entry.likes]),
    );
    expect(Object.values(currentUserLikes)).toEqual(likes.map(([own]) => own?.[2] ?? 0));
    return likes.map(([own]) => own);
  };
  expect(await read()).toEqual([undefined, undefined, undefined]);

  const day = 86400;
  now -= 3 * day;
  await like(0);
  now += 2 * day;
  await like(1);
  now += day;
  await like(2);
  await like(2);
  expect(await read()).toEqual([
    [5, 1, 1],
    [5, 1, 2],
    [5, 1, 3],
  ]);
  await like(2, 'remove');
  expect(await read()).toEqual([undefined, [5, 1, 1], [5, 1, 2]]);
  expect((await askAs(running)(api.users.rank)).currentUserLikes.weekly).toBe(0);
  await author.ask(api.setUserConfigs, { public: false });
  expect((await fan.ask(api.users.rank)).weekly).toEqual([]);
});

test('a search for several tags finds works that have all of them', async () => {
  const ask = askAs(running);
  const search = async (tags: string) =>
    (await ask(api.works.search, { type: 'system', tags })).works.map(({ tags: names }: any) => names);
  const found = await search('SYSTEMTAG-手机壁纸 AND 城市');
  expect(found.length).toBeGreaterThan(0);
  for (const names of found) expect(names).toEqual(expect.arrayContaining(['手机壁纸', '城市']));
  expect(await search('SYSTEMTAG-手机壁纸 AND 没有的')).toEqual([]);
});

test('the sections of the gallery have pictures, and their files exist', async () => {
  const ask = askAs(running);
  const isThere = async (image: string) => (await fetch(image)).status === 200;
  for (const tag of ['动漫', '城市', '汽车', '猫', '狗', '手表']) {
    const { works } = await ask(api.works.search, { type: 'system', tags: `SYSTEMTAG-手机壁纸 AND ${tag}` });
    expect({ tag, isFull: works.length >= 4, isThere: await isThere(works[0].image) }).toEqual({
      tag,
      isFull: true,
      isThere: true,
    });
  }
  for (const tag of ['中国色', '老海报', '表情包']) {
    const { photos } = await ask(api.getPhotoLibrary, { tag });
    expect({ tag, isFull: photos.length >= 4, isThere: await isThere(photos[0].image) }).toEqual({
      tag,
      isFull: true,
      isThere: true,
    });
  }
});

test('banners and covers in the feed open existing content', async () => {
  const ask = askAs(running);
  const { data } = await ask(api.informationFlow);
  const topics = data.flatMap(({ tags }: FlowEntry) => tags ?? []);
  expect(topics.length).toBeGreaterThan(0);
  for (const { tag_type: type, tags } of topics) {
    const isTemplates = type === 'templates';
    const found = isTemplates
      ? await ask(api.templates.search, { tag: tags })
      : await ask(api.works.search, { type: 'system', tags });
    expect({ tags, isEmpty: found[type].length === 0 }).toEqual({ tags, isEmpty: false });
  }
});
