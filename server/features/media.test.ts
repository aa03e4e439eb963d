import { api } from '../endpoints';
import type { RunningService } from '../service';
import { askAs, signInAs, startFresh } from '../testCaller';

let running: RunningService;

beforeAll(async () => {
  running = await startFresh();
});
afterAll(() => running.close());

interface Track {
  id: number;
  title: string;
  tags: string;
  icon: string;
  file_path: string;
  is_favorite: boolean;
}

test('every category has music, and every track has an audio file and a cover', async () => {
  const ask = askAs(running);
  const { data: categories } = await ask(api.medias.categories);
  for (const { category_tags: tags, category_icon: icon } of categories) {
    expect((await ask(api.medias.search, { tags })).data).not.toEqual([]);
    expect((await fetch(icon)).headers.get('content-type')).toBe('image/png');
  }
  const { data: all }: { data: Track[] } = await ask(api.medias.search, { keywords: '' });
  expect(new Set(all.map(({ id }) => id)).size).toBe(all.length);
  for (const { icon, file_path: sound } of all) {
    expect((await fetch(icon)).headers.get('content-type')).toBe('image/png');
    // Phones request audio files in parts.
    const part = await fetch(sound, { headers: { Range: 'bytes=0-99' } });
    expect([part.status, part.headers.get('content-type')]).toEqual([206, 'audio/mpeg']);
  }
});

test('the sample works play every track', async () => {
  const { data: all }: { data: Track[] } = await askAs(running)(api.medias.search, { keywords: '' });
  const played = running.service.db.prepare('SELECT musicId FROM works WHERE musicId IS NOT NULL').pluck().all();
  expect(played).toHaveLength(27);
  expect(new Set(played)).toEqual(new Set(all.map(({ id }) => id)));
});

test('each user has their own favourite music', async () => {
  const [one, other] = [signInAs(running, 1), signInAs(running, 2)];
  const kept = async (person: typeof one) => (await person.ask(api.medias.myFavorite)).data.map(({ id }: Track) => id);

  await one.ask(api.medias.favorite, { medias_id: 3, type: 1 });
  expect([await kept(one), await kept(other)]).toEqual([[3], []]);
  expect((await one.ask(api.medias.detail, { medias_id: 3 })).data.is_favorite).toBe(true);
  expect((await other.ask(api.medias.detail, { medias_id: 3 })).data.is_favorite).toBe(false);
  await one.ask(api.medias.favorite, { medias_id: 3, type: 2 });
  expect(await kept(one)).toEqual([]);

  await expect(askAs(running)(api.medias.favorite, { medias_id: 3, type: 1 })).rejects.toThrow('请先登录');
  await expect(one.ask(api.medias.favorite, { medias_id: 99, type: 1 })).rejects.toThrow('没有找到该音乐');
});
