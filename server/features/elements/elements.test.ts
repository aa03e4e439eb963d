/*
 * Checks the catalogue of elements through the endpoints of a running service: search, categories,
 * pages and lookup by id. The tests share one service and only read from it. Where elements refer
 * to pictures, the tests collect the URLs and request them from the service, so a missing file
 * fails the test as well as a wrong record.
 */
import type { ElementRecord } from '@/api/catalogue';

import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, startFresh } from '../../testCaller';

// Starts the service with the elements feature alone. Jest moves this call above the imports, so
// the service already gets the short list when it loads.
jest.mock('../../features', () => ({ features: [jest.requireActual('../../features/elements').elements] }));

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

/**
 * Returns the URLs that don't return a picture. Queries for resized copies are removed: if the original exists, so do
 * its copies, and requesting it is faster.
 */
async function withoutPicture(addresses: string[]) {
  // "a.png?width=300" and "a.png" become one entry, so each picture is requested once.
  const pictures = [...new Set(addresses.map((address) => address.replace(/\?.*/, '')))];
  const replies = await Promise.all(pictures.map((picture) => fetch(picture, { method: 'HEAD' })));
  // HEAD replies have headers but no body, which is enough to check the type. `replies` has the
  // order of `pictures`, so the index pairs them.
  return pictures.filter((_, index) => replies[index].headers.get('content-type') !== 'image/png');
}

/**
 * The large default is meant to fit a whole category on one page.
 */
const search = async (tag: string, pageSize = 1000): Promise<ElementRecord[]> =>
  (await askAs(running)(api.elements.search, { tag, pageSize })).elements;
const names = async (tag: string, pageSize?: number) => (await search(tag, pageSize)).map(({ name }) => name);

it('returns elements with existing pictures for every category', async () => {
  const { categories } = await askAs(running)(api.elements.categories);
  const seen = new Set<number>();
  const pictures: string[] = [];
  for (const { name } of categories) {
    const found = await search(name);
    expect(found.length).toBeGreaterThan(4);
    for (const { id, imageThumb, content } of found) {
      // An id may occur in one category only, and only once there.
      expect(seen.has(id!)).toBe(false);
      seen.add(id!);
      // Not every element's markup contains an absolute picture URL. Without a match the empty
      // array leaves `address` undefined, and only the thumbnail is checked.
      const [, address] = /src="(http[^"]+)"/.exec(content!.html!) ?? [];
      pictures.push(imageThumb!, ...(address ? [address] : []));
    }
  }
  // Comparing with an empty list makes a failure print the URLs that are wrong.
  expect(await withoutPicture(pictures)).toEqual([]);
  expect(seen.size).toBeGreaterThan(300);
});

it('finds elements by all search terms, those with a matching name first', async () => {
  expect((await names('月亮'))[0]).toContain('月亮');
  // arrayContaining allows further results and any order, so adding elements doesn't break this
  // check.
  expect(await names('中秋 月饼')).toEqual(expect.arrayContaining(['中秋团圆', '月饼']));
  expect(await names('中秋', 3)).toHaveLength(3);
  expect(await names('没有这样的贴纸')).toEqual([]);
  // A search for only a space has no terms and must find nothing, rather than everything.
  expect(await names(' ')).toEqual([]);
});

it('returns the sizes by which text is positioned on speech bubbles and signatures', async () => {
  const [bubble] = await search('对话框');
  expect(bubble.content!.fields!.find(({ type }) => type === 'shape')!.list![0]).toMatchObject({ paddingBottom: 0.2 });
  // The order is part of the check: 10 and 11 come after 7, not after 1 as they would when sorted
  // as text. There is no 8 or 9.
  expect(await names('英文签名')).toEqual([1, 2, 3, 4, 5, 6, 7, 10, 11].map((number) => `英文签名${number}`));
});

it('has a preview picture for each element of the markup editor', async () => {
  const { category }: { category: { elements: ElementRecord[] }[] } = await askAs(running)(api.elements.list);
  const offered = category.flatMap(({ elements }) => elements);
  // QR and Logo are the only ones without a preview, because the app draws those itself. A new
  // component without a picture makes this list longer and fails the test.
  expect(offered.filter(({ content }) => !content!.preview).map(({ content }) => content!.name)).toEqual([
    'QR',
    'Logo',
  ]);
  expect(await withoutPicture(offered.flatMap(({ content }) => content!.preview ?? []))).toEqual([]);
});

it('offers decorated text that users can edit', async () => {
  const { elements } = await askAs(running)(api.elements.listByTag, { tag: '花字', pageSize: 200 });
  expect(elements).toHaveLength(24);
  const [{ content }] = elements as ElementRecord[];
  expect(content).toMatchObject({
    html: expect.stringContaining('art-text'),
    data: { text: { default: '花样年华' }, strokeWidth: { default: 10 } },
  });
});

it('returns categories page by page, and elements by their ids', async () => {
  const page = async (number: number) =>
    (await askAs(running)(api.elements.listByTag, { tag: '花卉', page: number })).elements;
  // Taking one element from each page also shows that the pages differ, since both must come back
  // below.
  const [first, second] = [await page(1), await page(2)];
  const { elements } = await askAs(running)(api.elements.queryByIds, {
    elementIds: [second[0].id, first[0].id, 999999],
  });
  // Results follow the order of the requested ids, here the later element first, and the unknown
  // id 999999 is left out without an error.
  expect(elements).toEqual([second[0], first[0]]);
});
