/*
 * Checks how a `PagedLoader` merges responses into one list when requests overlap, fail or arrive
 * late, and when rows vanish or are added between two pages. Tests about timing use `watched`,
 * which leaves requests open, so that the test chooses the order of the answers. Tests about
 * shifted rows use a fake server that cuts pages of ten from an array, which the test changes
 * between two calls.
 */
import type { ListItem } from './list/listRows';
import type { PagedList } from './pagedList';
import { PagedLoader } from './PagedLoader';

/** Creates a loader whose requests stay pending until the test calls `answer` or `fail`. */
function watched() {
  // In the order of sending, so `asked[2]` is the third request, whatever its page number is.
  const asked: { page: number; answer: (...ids: number[]) => Promise<void>; fail: () => Promise<void> }[] = [];
  const fetchPage = (page: number) =>
    new Promise<ListItem[]>((resolve, reject) => {
      // `setImmediate` runs after the pending promise callbacks. Without this wait, a test would
      // check the list before the loader has processed the response.
      const settled = () => new Promise<void>((done) => setImmediate(done));
      asked.push({
        page,
        answer: (...ids) => (resolve(ids.map((id) => ({ id }))), settled()),
        fail: () => (reject(new Error('Network Error')), settled()),
      });
    });
  const seen: PagedList<ListItem>[] = [];
  const loader = new PagedLoader<ListItem>(fetchPage, (list) => seen.push(list));
  return { loader, asked, seen, ids: () => loader.list.items.map(({ id }) => id) };
}

test('pages are loaded sequentially, without duplicate rows, until one is empty', async () => {
  const { loader, asked, ids } = watched();
  // Does nothing, because `page` is 0 until a first page has arrived.
  void loader.loadMore();
  expect(asked).toHaveLength(0);
  void loader.load();
  void loader.loadMore();
  await asked[0].answer(1, 2, 2);
  void loader.loadMore();
  void loader.loadMore();
  await asked[1].answer(2, 3);
  void loader.loadMore();
  await asked[2].answer();
  void loader.loadMore();
  expect(asked.map(({ page }) => page)).toEqual([1, 2, 3]);
  expect(ids()).toEqual([1, 2, 3]);
  expect(loader.list.hasMore).toBe(false);
});

test('a refresh replaces a pending request and ignores its response; the rows stay until then', async () => {
  const { loader, asked, ids } = watched();
  void loader.load();
  await asked[0].answer(1);
  void loader.loadMore();
  void loader.refresh();
  await asked[1].answer(2);
  expect(ids()).toEqual([1]);
  expect(loader.list.request?.reason).toBe('refresh');
  await asked[2].answer(7, 1);
  expect(ids()).toEqual([7, 1]);
  void loader.loadMore();
  // The refresh has set the page back to 1, so page 2 is next again.
  expect(asked[3].page).toBe(2);
});

test('a failed page keeps the rows and can be requested again', async () => {
  const { loader, asked, ids } = watched();
  void loader.load();
  await asked[0].answer(1);
  void loader.loadMore();
  await asked[1].fail();
  // `page` only changes when a page arrives. It is still 1 after the failure, so the next attempt
  // asks for page 2 again.
  expect(loader.list).toMatchObject({ page: 1, hasMore: true, request: null, failure: new Error('Network Error') });
  void loader.loadMore();
  expect(asked[2].page).toBe(2);
  expect(loader.list.failure).toBeUndefined();
  void loader.refresh();
  await asked[3].fail();
  expect(ids()).toEqual([1]);
});

test('when a new search fails, the rows of the previous search are removed and no further pages load', async () => {
  const { loader, asked, ids } = watched();
  void loader.load();
  await asked[0].answer(1);
  // Sending a new search sets `page` to 0, and a failure doesn't restore it. That is why
  // `loadMore` sends nothing afterwards.
  void loader.load(() => Promise.reject(new Error('Network Error')));
  await new Promise(setImmediate);
  expect(ids()).toEqual([]);
  void loader.loadMore();
  expect(loader.list.request).toBeNull();
});

test('rows that are edited while a page is loading keep their changes', async () => {
  const { loader, asked, ids } = watched();
  void loader.load();
  await asked[0].answer(1, 2);
  void loader.loadMore();
  // The response is added to the rows that exist when it arrives. If it were added to those from
  // the time of the request, row 1 would come back.
  loader.edit((items) => items.filter(({ id }) => id !== 1));
  await asked[1].answer(3);
  expect(ids()).toEqual([2, 3]);
});

test('a removed row stays removed, even if a pending response still contains it', async () => {
  const { loader, asked, ids } = watched();
  void loader.load();
  await asked[0].answer(1, 2);
  void loader.refresh();
  // Puts 1 into `removed`, by which `accept` filters the pending response. The next request starts
  // with an empty `removed`, so the same row is accepted then.
  loader.remove(1);
  expect(ids()).toEqual([2]);
  await asked[1].answer(1, 2, 3);
  expect(ids()).toEqual([2, 3]);
  // A work that was removed from the favourites can be added to them again.
  void loader.refresh();
  await asked[2].answer(1, 2, 3);
  expect(ids()).toEqual([1, 2, 3]);
});

test.each([1, 13, 24])(
  'after %d rows were deleted, the rows that moved up to earlier pages are loaded too',
  async (deleted) => {
    let rows = Array.from({ length: 60 }, (_, index) => ({ id: index + 1 }));
    const loader = new PagedLoader<ListItem>(
      async (page) => rows.slice(10 * (page - 1), 10 * page),
      () => undefined,
    );
    await loader.load();
    await loader.loadMore();
    await loader.loadMore();
    // Three pages, rows 1 to 30, are loaded at this point. After 13 deletions, 17 of them are
    // left, and the server's page 4 starts at its 31st remaining row, so 13 rows would be skipped.
    // `pagesFor(4, 13)` goes back two pages and returns 2, 3 and 4. With 24 deletions, it starts
    // at page 1.
    for (let id = 2; id < 2 + deleted; id++) {
      rows = rows.filter((row) => row.id !== id);
      loader.remove(id);
    }
    await loader.loadMore();
    expect(loader.list.items).toEqual(rows.slice(0, 40));
    await loader.loadMore();
    expect(loader.list).toMatchObject({ page: 5, items: rows.slice(0, 50) });
  },
);

test('a row that only the server has removed stays, and no later row is skipped', async () => {
  const rows = Array.from({ length: 30 }, (_, index) => ({ id: index + 1 }));
  const kept = [...rows];
  const loader = new PagedLoader<ListItem>(
    async (page) => kept.slice(10 * (page - 1), 10 * page),
    () => undefined,
  );
  await loader.load();
  kept.splice(3, 1);
  // Without this call, page 2 would start at row 12, because row 11 has moved up to page 1. With
  // it, pages 1 and 2 are both loaded, and row 4 stays because known rows are kept.
  loader.noteGone();
  await loader.loadMore();
  expect(loader.list.items).toEqual(rows.slice(0, 21));
});

test('no later row is skipped if the server removes one while a page is on its way', async () => {
  const rows = Array.from({ length: 40 }, (_, index) => ({ id: index + 1 }));
  const kept = [...rows];
  const loader = new PagedLoader<ListItem>(
    async (page) => kept.slice(10 * (page - 1), 10 * page),
    () => undefined,
  );
  await loader.load();
  const next = loader.loadMore();
  // Page 2 was already cut as rows 11 to 20, so the gap only appears at page 3, which now starts
  // at row 22. `accept` therefore sets `gone` to the number of rows removed during the request,
  // here 1, and not to 0. The next call then loads pages 2 and 3, which bring row 21.
  kept.splice(3, 1);
  loader.noteGone();
  await next;
  await loader.loadMore();
  expect(loader.list.items).toEqual(rows.slice(0, 31));
});

test('the latest rows are ignored if the list was refreshed or reset before they arrive', async () => {
  const { loader, asked, ids } = watched();
  void loader.load();
  await asked[0].answer(1);
  void loader.loadMore();
  await asked[1].answer(2);
  void loader.catchUp();
  void loader.refresh();
  await asked[3].answer(5, 4);
  // If this late answer were still merged, the list would be 4, 1, 5.
  await asked[2].answer(4, 1);
  expect(ids()).toEqual([5, 4]);
  void loader.loadMore();
  await asked[4].answer(1);
  void loader.catchUp();
  loader.forget();
  await asked[5].answer(6);
  expect(ids()).toEqual([]);
});

test('a reset list ignores earlier responses and starts again', async () => {
  const { loader, asked, ids } = watched();
  void loader.load();
  await asked[0].answer(1);
  void loader.loadMore();
  loader.forget();
  await asked[1].answer(2);
  expect(ids()).toEqual([]);
  // A reset list is back at page 0, so only `load` can start it again.
  void loader.loadMore();
  expect(asked).toHaveLength(2);
  void loader.load();
  await asked[2].answer(3);
  expect(ids()).toEqual([3]);
});

test('an error after the last page ends the list, and a missing list counts as empty', async () => {
  const loader = new PagedLoader<ListItem>(
    async (page) => (page < 3 ? [{ id: page }] : Promise.reject({ noMoreData: true })),
    () => undefined,
  );
  await loader.load();
  await loader.loadMore();
  await loader.loadMore();
  expect(loader.list).toMatchObject({ items: [{ id: 1 }, { id: 2 }], hasMore: false });
  expect(loader.list.failure).toBeUndefined();
  await loader.load(async () => undefined);
  expect(loader.list).toMatchObject({ items: [], hasMore: false });
});

test.each([
  [1, 1],
  [3, 1],
  [4, 3],
])('a list continues after page %d when exactly %d pages of new rows were added at its start', async (read, come) => {
  let rows = Array.from({ length: 50 }, (_, index) => ({ id: index + 1 }));
  const loader = new PagedLoader<ListItem>(
    async (page) => rows.slice(10 * (page - 1), 10 * page),
    () => undefined,
  );
  await loader.load();
  while (loader.list.page < read) await loader.loadMore();
  // With `read` 4 and `come` 3, pages 5 to 7 now contain the known rows 11 to 40, and only page 8
  // has new ones, 41 to 50. A single `loadMore` has to get past the known pages. They differ from
  // each other, so they don't end the list.
  rows = [...Array.from({ length: 10 * come }, (_, index) => ({ id: 100 + index })), ...rows];
  await loader.loadMore();
  expect(loader.list).toMatchObject({ items: rows.slice(10 * come, 10 * (come + read + 1)), hasMore: true });
});

test('a server that ignores page numbers gets no further requests, and its rows are not repeated', async () => {
  // These rows have no id and are compared by their content. Page 2 only fills `repeated`; page 3
  // is the same again, which sets `hasMore` to false after three requests.
  const fetchPage = jest.fn(async (): Promise<ListItem[]> => [{ height: 1 }, { height: 2 }]);
  const loader = new PagedLoader<ListItem>(fetchPage, () => undefined);
  await loader.load();
  await loader.loadMore();
  await loader.loadMore();
  expect(loader.list.items).toEqual([{ height: 1 }, { height: 2 }]);
  expect(fetchPage).toHaveBeenCalledTimes(3);
});
