/*
 * Runs the models against a replaced global `post` and a key-value storage held in memory. A test
 * sets the answers on `ask`, calls a model, and checks what it returned or left in the caches,
 * settings, toasts and events. Answers and recorded events are reset before each test, whereas
 * `followCache`, the toasts and `mockKept` keep their content.
 */
import { keyValue } from '@/platform/keyValue';
import { Settings } from '@/services/Settings';
import { toastStore } from '@/services/toasts';

import { Element } from './Element';
import { followCache } from './followCache';
import { Notification } from './Notification';
import { Sentence } from './Sentence';
import { Topic } from './Topic';
import { UserFollow } from './UserFollow';

/**
 * Jest moves the mock below above the imports and lets its factory use only outer variables whose
 * names begin with `mock`.
 */
const mockKept: Record<string, string> = {};
jest.mock('@/platform/keyValue', () => ({
  keyValue: {
    getItem: jest.fn(async (key: string) => mockKept[key] ?? null),
    setItem: jest.fn(async (key: string, text: string) => void (mockKept[key] = text)),
  },
}));

const ask = jest.fn();
const follows: string[] = [];
EventEmitter.addListener('user-follow', () => follows.push('user-follow'));

// A changed follow reaches the store through a timer, which stays pending here because no test
// advances the clock.
jest.useFakeTimers();
beforeEach(() => {
  globalThis.post = ask.mockReset().mockResolvedValue({});
  follows.splice(0);
});

test.each([
  [{ author: '张继', source: '枫桥夜泊' }, '张继 - 枫桥夜泊'],
  [{ author: '张继' }, '张继'],
  [{ source: '枫桥夜泊' }, '枫桥夜泊'],
  [undefined, undefined],
])('the author and source of %j are %j', (record, text) => expect(new Sentence(record).getAuthorSource()).toBe(text));

test('the tags of a sentence can be a list or a string with commas', () => {
  expect(new Sentence({ tags: ['秋', '夜'] }).getTags()).toEqual(['秋', '夜']);
  // The pieces are trimmed and blank ones dropped.
  expect(new Sentence({ tags: ' 秋 , ,夜, ' }).getTags()).toEqual(['秋', '夜']);
  expect(new Sentence({ tags: '' }).getTags()).toBeUndefined();
});

test('a follow is announced, cached and confirmed by a toast if the request succeeds', async () => {
  const shown = () => toastStore.current().map(({ content }) => content);
  await UserFollow.follow({ followId: 61 });
  expect(shown()).toEqual(['关注成功']);
  expect(followCache.get(61)).toBe(true);
  await UserFollow.follow({ followId: [62, 63], ignoreEvent: true });
  expect([62, 63].map(followCache.get)).toEqual([true, true]);
  await UserFollow.unFollow({ followId: 61 });
  expect(followCache.get(61)).toBe(false);
  // Three calls succeeded, but the one with `ignoreEvent` emitted nothing.
  expect(follows).toHaveLength(2);
  expect(shown()).toEqual(['取消关注成功']);

  // A refused follow passes the failure on and changes nothing: 61 stays unfollowed, with two
  // events and the same toast.
  ask.mockRejectedValue({ message: '对方已注销' });
  await expect(UserFollow.follow({ followId: 61 })).rejects.toEqual({ message: '对方已注销' });
  expect(followCache.get(61)).toBe(false);
  expect(follows).toHaveLength(2);
  expect(shown()).toEqual(['取消关注成功']);
});

test('the records of a response become models, and a missing list becomes an empty one', async () => {
  // The default answer `{}` contains no lists.
  expect(await Notification.getNotifications()).toEqual([]);
  expect(await Topic.search({ tags: '春', type: 'tags', page: 1 })).toEqual({ topics: [] });
  ask.mockResolvedValue({ notifications: [{ objId: 4 }], topics: [{ subject: '春' }] });
  expect((await Notification.getNotifications())[0]).toBeInstanceOf(Notification);
  expect((await Topic.search({ tags: '春', type: 'tags', page: 1 })).topics[0]).toMatchObject({ subject: '春' });
});

test('storing new categories keeps the elements in the same setting', async () => {
  await Settings.setItem('elements', { 印章: { id: 1 }, category: ['old'] });
  ask.mockResolvedValue({ category: ['new'] });
  await Element.update();
  expect(await Settings.getItem('elements')).toEqual({ 印章: { id: 1 }, category: ['new'] });
  expect(Element.componentsList).toEqual({ category: ['new'] });

  // An empty list of categories is ignored, so the previous one stays and nothing is written.
  ask.mockResolvedValue({ category: [] });
  // Forgets the writes made so far but keeps the mocked implementation.
  jest.mocked(keyValue.setItem).mockClear();
  await Element.update();
  expect(keyValue.setItem).not.toHaveBeenCalled();
  expect(Element.componentsList).toEqual({ category: ['new'] });
});

test('an object of elements is converted to a list', async () => {
  ask.mockResolvedValueOnce({ elements: { 3: 'three', 1: 'one' } });
  // JavaScript enumerates integer keys in ascending order, so 'one' comes first although 3 was
  // requested first.
  expect(await Element.getElements({ elementIds: [3, 1] })).toEqual({ elements: ['one', 'three'] });
  expect(await Element.getElements({ tag: '印章', page: 1 })).toEqual({ elements: [] });
});
