/** Tests of viewing works, and of likes, favourites and comments. */
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, publishAs, signInAs, startFresh, type TestPerson } from '../../testCaller';
import type { NewWorks } from './records';
import { renewVerses } from './samples';

const time = (Date.now() / 1000) | 0;
let running: RunningService;
let author: TestPerson;
let reader: TestPerson;

beforeAll(async () => {
  running = await startFresh({ now: () => time });
  author = signInAs(running, 2);
  reader = signInAs(running, 3);
});
afterAll(() => running.close());

const signedOut = (path: string, data?: object) => askAs(running)(path, data);

const publish = (works?: Partial<NewWorks>) => publishAs(running, author, works);

test('only the author can change or delete a work', async () => {
  const works_id = publish();
  for (const path of [api.works.setPublic, api.worksDelete]) {
    await expect(reader.ask(path, { works_id, public: false })).rejects.toThrow('只能修改自己的作品');
    await expect(signedOut(path, { works_id })).rejects.toThrow('请先登录');
  }
  await author.ask(api.worksDelete, { works_id });
  expect(await reader.ask(api.worksDetail, { works_id })).toEqual({});
});

test('only the author can see a private work, in every list and by its id', async () => {
  const secret = '只给自己看的话';
  const image = '/samples/secret.jpg';
  const images = [{ image, width: 3, height: 4 }];
  const works_id = publish({ title: secret, tags: [secret, '诗词'], featured: 1, images });
  const repost = await reader.ask(api.works.forward, { works_id, comment: false, mentions: [] });
  await reader.ask(api.works.addFavorite, { works_id });
  await reader.ask(api.users.follow, { follow_id: author.user_id });
  const { comment } = await reader.ask(api.worksCommentPost, { works_id, content: '第一' });
  const ways: [path: string, data: object][] = [
    [api.works.works, {}],
    [api.followWorks, {}],
    [api.works.favorites, {}],
    ...['热门', '最新', '精选', '诗词', secret].map((tags): [string, object] => [
      api.works.search,
      { tags, type: 'system' },
    ]),
    [api.works.search, { tags: secret, type: 'keywords' }],
    [api.works.searchZhonghua, { tags: secret, systemTags: secret }],
    [api.userHome, { user_id: author.user_id }],
    [api.userHome, { user_id: reader.user_id, type: 2 }],
    [api.userHome, { user_id: author.user_id, type: 3 }],
    [api.topics.search, { tags: secret }],
    [api.searchAll, { keywords: secret }],
    [api.searchAll, { keywords: author.username }],
    [api.searchAll, { keywords: reader.username }],
    [api.worksDetail, { works_id: repost.worksId }],
  ];
  const seen = async () => {
    const answers = await Promise.all(ways.map(([path, data]) => reader.ask(path, data)));
    return answers.map((answer) =>
      [`"title":"${secret}"`, image].some((trace) => JSON.stringify(answer).includes(trace)),
    );
  };
  expect(await seen()).toEqual(ways.map(([, data]) => !('type' in data && data.type === 3)));

  await author.ask(api.works.setPublic, { works_id, public: false });
  expect(await seen()).toEqual(ways.map(() => false));
  const single = [
    api.worksDigg,
    api.worksDiggList,
    api.worksComment,
    api.worksCommentPost,
    api.works.addFavorite,
    api.works.updateViews,
    api.works.tipUsers,
    api.works.templates,
  ];
  for (const path of single) {
    await expect(reader.ask(path, { works_id, content: '你好' })).rejects.toThrow('没有找到该内容');
  }
  await expect(reader.ask(api.works.commentLikes, { comment_id: comment.id })).rejects.toThrow('没有找到该内容');
  expect(await reader.ask(api.worksDetail, { works_id })).toEqual({});

  const own = await author.ask(api.userHome, { user_id: author.user_id, type: 3 });
  expect(own).toMatchObject({ privates: 1, works: [{ id: works_id, public: false }] });
  expect((await author.ask(api.worksDetail, { works_id })).works.title).toBe(secret);
});

test('a feed returns each work once, both with page numbers and with the ids of works already shown', async () => {
  const total = running.service.db.prepare('SELECT COUNT(*) FROM works WHERE isPublic = 1').pluck().get();
  const byPage = new Set<number>();
  const byIds = new Set<number>();
  for (let page = 1; page < 20; page++) {
    for (const { id } of (await reader.ask(api.works.works, { page })).works) byPage.add(id);
    const ignoreIds = [...byIds];
    const { works } = await reader.ask(api.works.search, { page, ignoreIds, tags: '热门' });
    expect(works.filter(({ id }: { id: number }) => byIds.has(id))).toEqual([]);
    for (const { id } of works) byIds.add(id);
  }
  expect([byPage.size, byIds.size]).toEqual([total, total]);
  const again = await reader.ask(api.works.search, { page: 1, ignoreIds: [...byIds], tags: '热门' });
  expect(again.works).toHaveLength(20);

  const longAgo = Array.from({ length: 2000 }, (_, index) => 1_000_000 + index);
  const { works } = await reader.ask(api.works.search, { page: 90, ignoreIds: [...longAgo, ...byIds], tags: '热门' });
  expect(works).toEqual([]);
});

test('works published after the first page was loaded appear at the top after a refresh, and not on later pages', async () => {
  const idsOf = async (page: number, ignoreIds: number[]): Promise<number[]> =>
    (await reader.ask(api.works.search, { page, ignoreIds, tags: '最新' })).works.map(({ id }: { id: number }) => id);
  const first = await idsOf(1, []);
  const fresh = publish();
  running.service.db.prepare('UPDATE works SET createdAt = createdAt + 5 WHERE id = ?').run(fresh);

  const second = await idsOf(2, first);
  expect(second).toHaveLength(20);
  expect(second).not.toContain(fresh);
  expect((await idsOf(1, [...first, ...second]))[0]).toBe(fresh);
});

test.each([
  ['春眠', true],
  ['不觉晓', true],
  ['晓', true],
  ['眠春', false],
  ['spr', true],
  ['pring', false],
  ['西湖 春眠', true],
  ['西湖 冬天', false],
  ['砚秋 晨读', true],
  ['晨读2026', false],
  ['精选壁纸', true],
])('a search for "%s" finds the work: %s', async (tags, isFound) => {
  const works_id = publish({ title: '春眠不觉晓', description: '西湖 Spring', tags: ['晨读', '精选壁纸'] });
  const { works } = await reader.ask(api.works.search, { tags, type: 'keywords' });
  expect(works.some(({ id }: { id: number }) => id === works_id)).toBe(isFound);
});

test.each(['龙猫', '龍貓', 'abc', 'ＡＢＣ'])('a search for %s finds works in both spellings', async (tags) => {
  const published = ['龍貓 ＡＢＣ', '龙猫 abc'].map((title) => publish({ title }));
  const { works } = await reader.ask(api.works.search, { tags, type: 'keywords' });
  expect(works.map(({ id }: { id: number }) => id)).toEqual(expect.arrayContaining(published));
});

test('nearby works are sorted by distance, also across whole degrees', async () => {
  const at = (latitude: number, longitude: number) => publish({ latitude, longitude });
  const [far, near] = [at(-40.9, 100.2), at(-39.95, 100)];
  at(-41.1, 100);
  const { works } = await reader.ask(api.works.search, {
    type: 'nearby',
    geolocation: { latitude: -40, longitude: 100 },
  });
  expect(works.map(({ id }: any) => id)).toEqual([near, far]);
});

test('likes, favourites, comments and replies are counted, and notify the users concerned', async () => {
  const works_id = publish({ tags: ['评论'] });
  for (let times = 0; times < 2; times++) {
    await expect(reader.ask(api.worksDigg, { works_id, type: 'add' })).resolves.toEqual({ isDigg: true, digg: 1 });
  }
  const { comment } = await reader.ask(api.worksCommentPost, { works_id, content: ' 好 ', reply_id: 0 });
  await author.ask(api.worksCommentPost, { works_id, content: '谢谢', reply_id: comment.id });
  const { works } = await reader.ask(api.worksDetail, { works_id });
  const search = { tags: '评论', type: 'tags', withComments: true };
  expect((await reader.ask(api.works.search, search)).works).toEqual([works]);
  expect(works).toMatchObject({
    digg: 1,
    isDigg: true,
    isCommented: true,
    isFavorite: false,
    comments: { total: 2 },
    latestComments: [{ content: '好' }, { content: '谢谢', reply: { user: { username: reader.username } } }],
  });
  const { comments } = await signedOut(api.worksComment, { works_id, page: 1 });
  expect(comments).toMatchObject([
    {
      content: '好',
      replyList: [{ content: '谢谢', root_id: comment.id, reply: { user: { username: reader.username } } }],
    },
  ]);
  const { notifications } = await author.ask(api.messages.getNotifications);
  const types = notifications.filter((notice: any) => notice.message.works.id === works_id);
  expect(types.map((notice: any) => notice.message.type)).toEqual(['works-like', 'works-comment']);

  await expect(author.ask(api.worksCommentDelete, { comment_id: comment.id })).rejects.toThrow('只能删除自己的评论');
  await reader.ask(api.worksCommentDelete, { comment_id: comment.id });
  await reader.ask(api.worksDigg, { works_id, type: 'remove' });
  const after = await reader.ask(api.worksDetail, { works_id });
  expect(after.works).toMatchObject({ digg: 0, comments: { total: 0 }, latestComments: [] });
});

test("a blocked user's pictures don't come back through others", async () => {
  const [pest, friend] = [6, 7].map((id) => signInAs(running, id));
  const events = (await reader.ask(api.events.topics.index, { page: 1 })).data;
  const tags = [events.find(({ is_top }: any) => is_top === 2).tops, '别人的话题'];
  const image = '/samples/pest.jpg';
  for (const person of [author, friend, author]) publishAs(running, person, { tags, featured: 1 });
  const works = { tags, featured: 1, images: [{ image, width: 3, height: 4 }] };
  const works_id = publishAs(running, pest, works);
  await reader.ask(api.users.follow, { follow_id: friend.user_id });
  const notify = jest.spyOn(running.service, 'notify');
  const forward = async () => {
    notify.mockClear();
    await friend.ask(api.works.forward, { works_id, comment: false, mentions: [] });
    return notify.mock.calls.some(([userId]) => userId === reader.user_id);
  };
  expect(await forward()).toBe(true);
  // The sample favourites depend on the time of day, and some are works of the blocked user.
  running.service.db.exec(`DELETE FROM worksFavorites WHERE userId = ${friend.user_id}`);
  await friend.ask(api.works.addFavorite, { works_id });

  const pictures = async () => {
    const feed = (await reader.ask(api.followWorks, {})).works;
    const { topics } = await reader.ask(api.topics.search, { tags: '别人的话题' });
    const { users } = await reader.ask(api.searchAll, { keywords: friend.username });
    const homeOf = (type: number) => reader.ask(api.userHome, { user_id: friend.user_id, type });
    const [home, favorites] = [await homeOf(0), await homeOf(2)];
    const places: [place: string, works: object[], count?: number][] = [
      ['reposts', feed.filter(({ type }: any) => !type)],
      ['event card', feed.filter(({ type }: any) => type === 'event')],
      ['topic', topics[0].works],
      ['search for people', users[0].works],
      ['works of a friend', home.works, home.total],
      ['favourites of a friend', favorites.works, favorites.favorites],
    ];
    return places.map(([place, list, count = list.length]) => ({
      place,
      count,
      isShown: JSON.stringify(list).includes(image),
    }));
  };
  const before = await pictures();
  expect(before.filter(({ isShown }) => !isShown)).toEqual([]);
  await reader.ask(api.addToBlacklist, { black_user_id: pest.user_id });
  // Other works take the place of the hidden ones, except where all works of a friend are counted.
  const fewer = (place: string) => (place.endsWith('friend') ? 1 : 0);
  const hidden = before.map(({ place, count }) => ({ place, count: count - fewer(place), isShown: false }));
  expect(await pictures()).toEqual(hidden);
  expect(await forward()).toBe(false);
  await reader.ask(api.removeFromBlacklist, { black_user_id: pest.user_id });
  expect((await pictures()).filter(({ isShown }) => !isShown)).toEqual([]);
});

test('a like counts for its day, week and month until it is withdrawn or the work is deleted', async () => {
  const works_id = publish();
  const counts = async () => {
    const { daily, weekly, monthly, currentUserLikes } = await author.ask(api.users.rank);
    const listed = [daily, weekly, monthly].map(
      (people) => people.find(({ user_id }: any) => user_id === author.user_id)?.likes ?? 0,
    );
    expect(listed).toEqual([currentUserLikes.daily, currentUserLikes.weekly, currentUserLikes.monthly]);
    return listed;
  };
  const before = await counts();
  await reader.ask(api.worksDigg, { works_id, type: 'add' });
  expect(await counts()).toEqual(before.map((likes) => likes + 1));
  await reader.ask(api.worksDigg, { works_id, type: 'remove' });
  expect(await counts()).toEqual(before);
  await reader.ask(api.worksDigg, { works_id, type: 'add' });
  await author.ask(api.worksDelete, { works_id });
  expect(await counts()).toEqual(before);
});

test("a sample work from an earlier version gets the photo's new verse and keeps its author's caption", async () => {
  const { db } = running.service;
  const id = db.prepare("SELECT worksId FROM worksImages WHERE image = '/samples/works/poppy.jpg'").pluck().get();
  const write = db.prepare('UPDATE works SET title = ?, description = ? WHERE id = ?');
  write.run('我的画', '早安。\n人闲桂花落，夜静春山空。\n——王维《鸟鸣涧》', id);
  renewVerses(running.service);
  const { works } = await askAs(running)(api.worksDetail, { works_id: id });
  const description = '早安。\n春花秋月何时了，往事知多少。\n——李煜《虞美人》';
  expect(works).toMatchObject({ title: '我的画', description, tags: expect.arrayContaining(['诗词']) });
});
