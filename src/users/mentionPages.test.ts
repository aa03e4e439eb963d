import type { UserRecord } from '@/api/people';

import { isTitle, mentionPages } from './mentionPages';

const person = (id: number) => ({ id, user_id: id, username: `${id}` }) as UserRecord;
const people = (first: number, count: number) => Array.from({ length: count }, (_, index) => person(first + index));

/** Mocks a viewer who follows the users in `follows`. A search finds the users in `everybody`. */
function meet(follows: UserRecord[], everybody: UserRecord[]) {
  const pageOf = (list: UserRecord[], page: number) => Promise.resolve(list.slice((page - 1) * 20, page * 20));
  const searchUser = jest.fn(({ page }) => pageOf(everybody, page));
  Object.assign(globalThis, { User: { getFollows: jest.fn(({ page }) => pageOf(follows, page)), searchUser } });
  return searchUser;
}

/** Returns the section titles and user ids of each page, up to the last page. */
async function readAll(keywords: string, most = 9) {
  const fetchPage = mentionPages(keywords);
  const pages: (string | number)[][] = [];
  for (let page = 1; page <= most; page++) {
    const answer = await fetchPage(page);
    const { items, hasMore = items.length > 0 } = Array.isArray(answer) ? { items: answer } : answer!;
    pages.push(items.map((row) => (isTitle(row) ? row.title : row.user_id)));
    if (!hasMore) break;
  }
  return pages;
}

test.each([
  ['lists all other users after a few followed users', '月', 3, 2, [['关注的人', 1, 2, 3, '搜索结果', 100, 101], []]],
  ['lists only search results if the viewer follows nobody', '月', 0, 1, [['搜索结果', 100], []]],
  ['returns an empty list if nobody is found', '月', 0, 0, [[]]],
  ['lists only followed users without keywords', '', 2, 5, [['关注的人', 1, 2]]],
])('%s', async (_, keywords, follows, others, pages) => {
  meet(people(1, follows), people(100, others));
  expect(await readAll(keywords)).toEqual(pages);
});

test('leaves out blocked users', async () => {
  meet(people(1, 2), people(100, 2));
  Object.assign(User, { blacklists: [2, 100] });
  expect(await readAll('月')).toEqual([['关注的人', 1, '搜索结果', 101], []]);
});

test('lists all pages of followed users before it searches other users', async () => {
  const search = meet(people(1, 25), people(100, 30));
  const pages = await readAll('月');
  expect(pages.map((rows) => rows.length)).toEqual([21, 5 + 20 + 2, 11, 0]);
  expect(search.mock.calls.map(([{ page }]) => page)).toEqual([1, 2, 3]);
});
