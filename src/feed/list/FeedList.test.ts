import type { FlowEntry } from '@/api/feed';

import { FeedList, type FeedPage } from './FeedList';
import { keepPage, readPage } from './keptPages';

jest.mock('./keptPages', () => {
  const kept = new Map();
  return {
    takePage: () => null,
    readPage: async (feed: string) => kept.get(feed) ?? null,
    keepPage: (feed: string, page: unknown) => void kept.set(feed, page),
  };
});

const works = (...ids: (number | object)[]) =>
  ids.map((id) => (typeof id === 'number' ? { id } : id)) as FeedPage['works'];
const settled = () => new Promise((done) => setImmediate(done));

/** Creates a feed whose requests stay pending until the test resolves them. */
function watched(source: object = {}) {
  const asked: {
    page: number;
    seen: number[];
    answer: (...ids: (number | object)[]) => Promise<unknown>;
    fail: () => Promise<unknown>;
  }[] = [];
  const askPage = (page: number, seen: number[]) =>
    new Promise<FeedPage>((resolve, reject) => {
      const answer = (...ids: (number | object)[]) => (resolve({ works: works(...ids) }), settled());
      asked.push({ page, seen, answer, fail: () => (reject(new Error('Network Error')), settled()) });
    });
  const feed = new FeedList({ name: 'a', askPage, ...source }, () => undefined);
  return { feed, asked, ids: () => feed.list.items.map(({ id }) => id) };
}

beforeEach(() => {
  globalThis.User = {} as typeof User;
  keepPage('a', { works: [] });
});

test('shows the stored page immediately, and replaces it with the first response', async () => {
  keepPage('a', { works: works(1, 2) });
  const { feed, asked, ids } = watched();
  void feed.open();
  await settled();
  expect(ids()).toEqual([1, 2]);
  expect(asked[0].seen).toEqual([]);
  await asked[0].answer(2, 3);
  expect(ids()).toEqual([2, 3]);
  expect(await readPage('a')).toMatchObject({ works: works(2, 3) });

  const offline = watched();
  void offline.feed.open().catch(() => undefined);
  await offline.asked[0].fail();
  await settled();
  expect(offline.ids()).toEqual([2, 3]);
});

test('ignores a response that arrives after the user has signed out', async () => {
  keepPage('a', { works: works(1) });
  const { feed, asked, ids } = watched();
  void feed.open();
  feed.forget();
  await asked[0].answer(1, 2);
  expect(ids()).toEqual([]);
  expect(await readPage('a')).toEqual({ works: works(1) });
});

test('a refresh requests works that weren’t shown yet, and keeps the rows if there are none', async () => {
  const { feed, asked, ids } = watched();
  void feed.load();
  await asked[0].answer(1, 2);
  void feed.loadMore();
  void feed.refresh();
  await asked[1].answer(3);
  expect(asked[2]).toMatchObject({ page: 1, seen: [1, 2] });
  await asked[2].answer(4);
  expect(ids()).toEqual([4]);

  void feed.refresh();
  expect(asked[3].seen).toEqual([1, 2, 4]);
  await asked[3].answer();
  expect(ids()).toEqual([4]);
  void feed.loadMore();
  await asked[4].answer();
  await asked[5].answer(1, 2);
  expect(ids()).toEqual([4, 1, 2]);

  void feed.refresh();
  await asked[6].answer(...Array.from({ length: 200 }, (_, index) => index + 10));
  void feed.refresh();
  expect(asked[7].seen).toEqual([]);
});

test('after a refresh, the list continues with seen works when no unseen ones are left', async () => {
  const all = [1, 2, 3, 4, 5, 6, 7];
  const asked: number[][] = [];
  /** Returns two works per page, and starts over if the user has seen all works. */
  async function askPage(page: number, seen: number[]): Promise<FeedPage> {
    asked.push(seen);
    const unseen = all.filter((id) => !seen.includes(id));
    return { works: works(...(unseen.length === 0 && page === 1 ? all : unseen).slice(0, 2)) };
  }
  const feed = new FeedList({ name: 'a', askPage }, () => undefined);
  async function readAll() {
    while (feed.list.hasMore) await feed.loadMore();
    return feed.list.items.map(({ id }) => id);
  }
  await feed.load();
  await feed.loadMore();
  await feed.refresh();
  expect(await readAll()).toEqual([5, 6, 7, 1, 2, 3, 4]);
  await feed.refresh();
  expect(await readAll()).toEqual(all);
  all.push(8);
  asked.length = 0;
  await feed.refresh();
  expect(await readAll()).toEqual([8, 1, 2, 3, 4, 5, 6, 7]);
  // Only the page after the unseen works is requested twice.
  expect(asked).toHaveLength(7);
});

test('inserts each cover once, at its position in the first page', async () => {
  const flow = [1, 1, 99].map((place, index) => ({
    id: index + 1,
    type: 'works',
    show_location: place,
  })) as FlowEntry[];
  const { feed, asked, ids } = watched({ askFlow: async () => flow });
  const covers = [10000000001, 10000000002, 10000000003];
  void feed.load();
  await asked[0].answer({ id: 'b', type: 'banner', banners: [] }, 7, 8);
  expect(ids()).toEqual(['b', covers[1], covers[0], 7, 8, covers[2]]);
  void feed.loadMore();
  expect(asked[1].seen).toEqual([7, 8]);
  await asked[1].answer(8, 9);
  expect(ids()).toEqual(['b', covers[1], covers[0], 7, 8, covers[2], 9]);

  const next = watched({ askFlow: async () => flow });
  void next.feed.open();
  await settled();
  expect(next.ids()).toEqual(['b', covers[1], covers[0], 7, 8, covers[2]]);
});

test('new works wait until `showWaiting` is called, unless they are deleted before', async () => {
  const { feed, asked, ids } = watched();
  void feed.load();
  await asked[0].answer(1, 2);
  [3, 4, 5, 3].forEach((id) => feed.announce({ id }));
  expect(ids()).toEqual([1, 2]);
  expect(feed.remove(5)).toBe(false);
  expect(feed.showWaiting()).toBe(true);
  expect(ids()).toEqual([3, 4, 1, 2]);
  expect(feed.showWaiting()).toBe(false);
  feed.announce({ id: 6 });
  expect(feed.remove(6)).toBe(true);
  feed.remove(4);
  expect(ids()).toEqual([3, 1, 2]);
});

test('a feed with the newest works first doesn’t skip works that were already shown when it refreshes', async () => {
  const { feed, asked } = watched({ isNewestFirst: true });
  void feed.load();
  await asked[0].answer(2, 1);
  void feed.refresh();
  await asked[1].answer(3, 2);
  void feed.loadMore();
  expect(asked.map(({ seen }) => seen)).toEqual([[], [], [3, 2]]);
});
