import { User } from '@/models/User';
import { Works } from '@/models/Works';
import { API } from '@/services/endpoints';
import { Screen } from '@/theme/Screen';

import { sizeInBox } from './PagePictures';
import { type ListParams, type WorksKind, WorksSource } from './WorksSource';

const ask = jest.fn();
const work = (id: number, fields?: object) => ({ id, ...fields });

beforeEach(() => {
  globalThis.post = ask.mockReset();
  globalThis.User = new User();
  Works.clearWorksList();
});

async function fetchFirst(params: ListParams, kind: WorksKind = 'image', works: object[] = []) {
  ask.mockResolvedValueOnce({ works });
  const page = await new WorksSource(work(1), params, kind).fetchPage(1);
  return { asked: ask.mock.calls[0] && [ask.mock.calls[0][0].url, ask.mock.calls[0][0].data], page };
}

test.each<[ListParams, WorksKind, string, object]>([
  [{ tags: '#月亮#' }, 'image', API.works.search, { type: 'system', tags: '月亮', ignoreIds: [1], worksType: 'image' }],
  [{ type: 'tags' }, 'video', API.works.search, { type: 'tags', tags: '热门', worksType: 'video' }],
  [{ systemTags: '中华之美·节气' }, 'image', API.works.searchZhonghua, { systemTags: '中华之美·节气' }],
  [{ filter: 'follows' }, 'image', API.followWorks, { worksType: 'image' }],
  [{ filter: 'favorite', type: 'userHome' }, 'video', API.works.favorites, { worksType: 'video' }],
  [{ type: 'userHome', userId: 7, listType: 2 }, 'image', API.userHome, { user_id: 7, type: 2, worksType: 'image' }],
  [{ type: 'keywords', tags: '月' }, 'image', API.searchAll, { keywords: '月', worksOnly: true }],
  [{ type: 'keywords', tags: '月' }, 'video', API.works.search, { tags: '月', type: 'keywords' }],
])('a viewer opened with %j goes on with its list of %ss', async (params, kind, url, data) => {
  const { asked } = await fetchFirst(params, kind);
  expect(asked).toEqual([url, expect.objectContaining({ page: 1, ...data })]);
});

test('starts with the tapped work, skips inserted entries, and adds all works to the cache', async () => {
  const { page } = await fetchFirst({}, 'image', [work(2), work(9, { type: 'event' }), work(3, { title: '望月' })]);
  expect(page).toEqual({ items: [{ id: 1 }, { id: 2 }, { id: 3 }], hasMore: true });
  expect(Works.getWorksItem(3)?.title).toBe('望月');
  expect((await fetchFirst({ singleMode: true })).page).toEqual({ items: [{ id: 1 }], hasMore: false });
  expect(ask).toHaveBeenCalledTimes(1);
});

test('the viewer of pictures skips videos and reposts of videos, also whole pages of them', async () => {
  const film = { images: [{ image: 'a.jpg', video: 'a.mp4' }] };
  const picture = { images: [{ image: 'a.jpg' }] };
  const pages = [
    [work(1, picture), work(2, film)],
    [work(3, film), work(4, { forwardWorks: work(2, film) })],
    [work(5, film), work(6, { forwardWorks: work(1, picture) })],
    [work(7, picture)],
  ];
  const read = async (source: WorksSource, page: number) => (await source.fetchPage(page)).items.map(({ id }) => id);

  ask.mockImplementation(async ({ data }) => ({ works: pages[data.page - 1] ?? [] }));
  const found = new WorksSource(work(1), { type: 'keywords', tags: '月' }, 'image');
  expect([await read(found, 1), await read(found, 2), await read(found, 3)]).toEqual([[1, 6], [7], []]);

  // This server returns what it hasn't been told to leave out, whatever the page number.
  ask.mockImplementation(async ({ data }) => ({
    works: pages
      .flat()
      .filter(({ id }) => !data.ignoreIds.includes(id))
      .slice(0, 2),
  }));
  const tagged = new WorksSource(work(1), { type: 'tags', tags: '月' }, 'image');
  expect([await read(tagged, 1), await read(tagged, 2)]).toEqual([[1, 6, 7], []]);

  // This server ignores page numbers as well.
  ask.mockResolvedValue({ works: pages[1] });
  expect(await read(new WorksSource(work(1), {}, 'image'), 1)).toEqual([1]);
});

test('shows videos that the user has already watched after all others', async () => {
  const all = [1, 2, 3, 4, 5].map((id) => work(id));
  ask.mockImplementation(async ({ data }) => ({
    works: all.filter(({ id }) => !data.ignoreIds.includes(id)).slice(0, 2),
  }));
  const watched = new Set<number>();
  const open = (first: number) => new WorksSource(work(first), {}, 'video', watched);
  async function read(source: WorksSource, pages: number) {
    const ids: number[] = [];
    for (let page = 1; page <= pages; page++) ids.push(...(await source.fetchPage(page)).items.map(({ id }) => id));
    return ids;
  }
  expect(await read(open(1), 1)).toEqual([1, 2, 3]);
  expect(await read(open(2), 4)).toEqual([2, 4, 5, 1, 3]);
  const last = open(3);
  expect(await read(last, 4)).toEqual([3, 1, 2, 4, 5]);
  // A video that is published later follows.
  all.push(work(6));
  expect((await last.fetchPage(5)).items).toEqual([{ id: 6 }]);
});

test.each([
  [1000, 3000, 253.125, 759.375],
  [900, 1600, 253.125, 450],
  [3000, 4000, 337.5, 450],
  [1000, 1000, Screen.width, 450],
  // Invalid sizes that a malicious user could send to fill the screens of others.
  [-1, -1000, Screen.width, 450],
  [1, 1e9, Screen.width, 450],
])('shows a picture of %d × %d as %d × %d', (width, height, shownWidth, shownHeight) => {
  expect(sizeInBox({ image: '', width, height })).toEqual({ width: shownWidth, height: shownHeight });
});
