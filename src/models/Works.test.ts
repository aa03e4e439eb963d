import type { WorksRecord } from '@/api/works';
import { API } from '@/services/endpoints';
import { AppStore } from '@/store/AppStore';

import { followCache } from './followCache';
import { Works } from './Works';
import { worksCache } from './worksCache';

const author = { user_id: 3, username: '听雨', avatar: '' };
const signals: number[] = [];
AppStore.subscribe(() => signals.push(AppStore.getState().works.worksId));

const ask = jest.fn();
const asked = () => ask.mock.calls[0][0];

beforeEach(() => {
  jest.useFakeTimers();
  globalThis.post = ask.mockReset().mockResolvedValue({});
  globalThis.User = { token: 'of 7', knowsPublications: true } as typeof User;
  Works.clearWorksList();
  followCache.clear();
  jest.runAllTimers();
  signals.splice(0);
});
afterEach(() => jest.useRealTimers());

test('changed counts are announced together, each work once, 200 ms after the last change', () => {
  Works.setWorksList({ id: 1, digg: 1 });
  Works.setWorksList({ id: 2, comments: { total: 0 } });
  jest.runAllTimers();
  expect(signals).toEqual([]);

  Works.setWorksList({ id: 1, digg: 2 });
  jest.advanceTimersByTime(150);
  Works.setWorksList({ id: 2, comments: { total: 1 } });
  jest.advanceTimersByTime(199);
  expect(signals).toEqual([]);
  jest.advanceTimersByTime(1);
  expect(signals).toEqual([1, 2]);

  Works.setWorksList({ id: 1, digg: 3 }, true);
  expect(signals).toEqual([1, 2, 1]);
});

test('a new title is stored without notifying connected views', () => {
  Works.setWorksList({ id: 1, views: 4 });
  Works.setWorksList({ id: 1, views: 4, title: '新题', secret: 'not a field of works' } as WorksRecord);
  jest.runAllTimers();
  expect(signals).toEqual([]);
  expect(Works.getWorksItem('1')).toMatchObject({ title: '新题' });
  expect(Works.getWorksItem(1)).not.toHaveProperty('secret');
  expect(Works.getWorksItem(1, false)).toBe(Works.getWorksItem(1, false));
  expect(Works.getWorksItem(9)).toBeUndefined();
});

test('a work keeps its cached comments when a list returns it without comments', () => {
  const latestComments = [{ id: 5, content: '好', user: author }];
  Works.setWorksList({ id: 1, digg: 1, latestComments });
  Works.setWorksList({ id: 1, digg: 2 });
  expect(Works.getWorksItem(1)).toMatchObject({ digg: 2, latestComments });
  // The only comment was written by somebody whom the user has blocked since.
  Works.setWorksList({ id: 1, digg: 2, comments: { total: 0 } });
  expect(Works.getWorksItem(1)!.latestComments).toBeUndefined();
  Works.setWorksList({ id: 1, digg: 2, latestComments: [] });
  expect(Works.getWorksItem(1)).toMatchObject({ latestComments: [] });
});

test('a work shows whether its author is followed, according to the latest response', () => {
  Works.setWorksList({ id: 1, user: author, hasFollowed: true }, false, true);
  expect(followCache.get(3)).toBe(true);
  followCache.set(author, false);
  expect(Works.getWorksItem(1)?.hasFollowed).toBe(false);
  Works.setWorksList({ id: 2, user: author }, false, true);
  expect(followCache.get(3)).toBe(false);
});

test('an author whom the user has just followed stays followed when an older response arrives', () => {
  followCache.change(3, true);
  Works.setWorksList({ id: 1, user: author }, false, true);
  expect(Works.getWorksItem(1)?.hasFollowed).toBe(true);
});

test.each([
  [{ filter: 'follows' }, API.followWorks],
  [{ filter: 'favorite' }, API.works.favorites],
  [{ filter: 'new' }, API.works.works],
])('the feed %j is requested from its own endpoint', async (query, url) => {
  expect(await Works.getWorksList({ page: 2, ...query })).toMatchObject({ works: [] });
  expect(asked()).toMatchObject({ url, data: { page: 2, ...query }, alertOnError: false });
});

test.each([
  ['中华之美·节气', API.works.searchZhonghua],
  ['节气', API.works.search],
  [undefined, API.works.search],
])('a search for the system tag %s uses its own endpoint and caches the works', async (systemTags, url) => {
  ask.mockResolvedValue({ works: [{ id: 5, title: '春' }] });
  expect((await Works.search({ page: 1, systemTags })).works).toEqual([{ id: 5, title: '春' }]);
  expect(asked().url).toBe(url);
  expect(Works.getWorksItem(5)?.title).toBe('春');
});

test('a requested work is cached, and removed from the cache when it no longer exists', async () => {
  ask.mockResolvedValueOnce({ works: { id: 6, views: 1 } });
  expect(await Works.getWorks(6)).toBeInstanceOf(Works);
  expect(asked()).toMatchObject({ data: { works_id: 6 }, alertOnError: true });
  expect(Works.getWorksItem(6)?.views).toBe(1);

  ask.mockRejectedValueOnce({ message: 'Network Error' });
  await expect(Works.getWorks(6)).rejects.toEqual({ message: 'Network Error' });
  expect(Works.getWorksItem(6)).toBeDefined();

  ask.mockResolvedValueOnce({});
  await expect(Works.getWorks(6)).rejects.toThrow('没有找到该内容');
  expect(Works.getWorksItem(6)).toBeUndefined();
});

test('liking a work again removes the like', async () => {
  await new Works({ id: 1, isDigg: true }).doLike();
  await new Works({ id: 1 }).doLike();
  expect(ask.mock.calls.map(([{ data }]) => data.type)).toEqual(['remove', 'add']);
});

/** A request that is pending until the test responds to it. */
function held() {
  let answer!: (reply: object) => void;
  let fail!: (failure: object) => void;
  ask.mockReturnValueOnce(new Promise((resolve, reject) => ([answer, fail] = [resolve, reject])));
  return { answer, fail };
}

describe.each([
  ['a like', 'isDigg', 'digg', (works: Works) => works.doLike()],
  ['a favourite', 'isFavorite', 'favorites', (works: Works) => works.setFavorite(!works.isFavorite)],
] as const)('%s', (_, mark, count, press) => {
  const shown = () => {
    const works = Works.getWorksItem(1, false)!;
    return [works[mark], works[count], works.views];
  };

  test('is visible immediately, and its response keeps other fields that have changed meanwhile', async () => {
    Works.setWorksList({ id: 1, views: 1 });
    const request = held();
    const done = press(Works.getWorksItem(1)!);
    void press(Works.getWorksItem(1)!);
    expect(shown()).toEqual([true, 1, 1]);
    Works.change(1, { views: 9 });
    request.answer({ [mark]: true, [count]: 4 });
    await done;
    expect(shown()).toEqual([true, 4, 9]);
    expect(ask).toHaveBeenCalledTimes(1);
  });

  test('stays when a response arrives that was sent before it', async () => {
    Works.setWorksList({ id: 1, views: 1, [count]: 3 });
    const request = held();
    const done = press(Works.getWorksItem(1)!);
    Works.setWorksList({ id: 1, views: 2, [count]: 3 });
    expect(shown()).toEqual([true, 4, 2]);
    request.answer({ [mark]: true, [count]: 4 });
    await done;
    Works.setWorksList({ id: 1, views: 3, [count]: 3 });
    expect(shown()).toEqual([true, 4, 3]);
    // Later responses are up to date: the user has removed it on another device.
    jest.advanceTimersByTime(20_000);
    Works.setWorksList({ id: 1, views: 4, [count]: 3 });
    expect(shown()).toEqual([undefined, 3, 4]);
  });

  test('is reverted when the request fails, and the work is requested again', async () => {
    Works.setWorksList({ id: 1, [mark]: true, [count]: 3, views: 1 });
    const request = held();
    const done = press(Works.getWorksItem(1)!);
    expect(shown()).toEqual([false, 2, 1]);
    const news = held();
    request.fail({ message: '作品已锁定' });
    await expect(done).rejects.toEqual({ message: '作品已锁定' });
    expect(shown()).toEqual([true, 3, 1]);
    news.answer({ works: { id: 1, [mark]: false, [count]: 8, views: 2 } });
    await jest.advanceTimersByTimeAsync(0);
    expect(shown()).toEqual([false, 8, 2]);
  });

  test('of one user is never shown to the next', async () => {
    Works.setWorksList({ id: 1, [count]: 3 });
    const request = held();
    const done = press(Works.getWorksItem(1)!);
    globalThis.User = { token: 'of 8' } as typeof User;
    worksCache.forgetViewer();
    request.answer({ [mark]: true, [count]: 4 });
    await done;
    expect(shown()[0]).toBeUndefined();
  });
});

test('a comment is sent without surrounding spaces, and an empty one is rejected', async () => {
  const works = new Works({ id: 1 });
  await expect(works.postComment('  ')).rejects.toThrow('请输入评论内容');
  expect(ask).not.toHaveBeenCalled();
  await works.postComment(' 好 ');
  expect(asked().data).toEqual({ works_id: 1, content: '好', reply_id: 0, sendId: expect.any(String) });
});

test('a comment whose response was lost is sent again with the same id, other comments get new ids', async () => {
  const works = new Works({ id: 1 });
  const send = async (text: string) => {
    await works.postComment(text).catch(() => undefined);
    return ask.mock.lastCall![0].data.sendId;
  };
  ask.mockRejectedValueOnce(new Error('Network Error'));
  const lost = await send('好');
  const ids = [await send('妙'), await send('好'), await send('好')];
  expect(ids.map((id) => id === lost)).toEqual([false, true, false]);
});
