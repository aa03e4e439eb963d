import type { WorksRecord } from '@/api/works';
import { User } from '@/models/User';
import { Works } from '@/models/Works';
import type { ShareMessage, ShareTarget, Sharing } from '@/platform/contracts';
import { sharing } from '@/platform/sharing';
import { API } from '@/services/endpoints';
import { Siblings } from '@/services/Siblings';
import { toastStore } from '@/services/toasts';

import { WorksActionSheet } from '../card/WorksActionSheet';
import { sendWorks, worksMessage } from './sendWorks';
import { getShareDescription, getShareLink, getShareTitle } from './shareTexts';
import { shareWorks } from './shareWorks';

jest.mock('@/platform/sharing', () => ({ sharing: { send: jest.fn() } }));
jest.mock('@/platform/deployment', () => ({
  deployment: { get: (name: string) => (name === 'worksSite' ? 'https://site' : '') },
}));

const kit = sharing as jest.Mocked<Sharing>;
const user = { user_id: 5, username: '听雨', avatar: '' };
const works: WorksRecord = { id: 1, hash_id: 'ab', user, thumb: 'thumb', image: 'image', tags: ['诗词'], shares: 2 };
const byAuthor = '@听雨 在Quillet发布的新作品';
const toasts = () => toastStore.current().map(({ content }) => content);

test.each([
  [{ title: '春江花月夜' }, '春江花月夜', '#Quillet·一图一句#'],
  [{ title: '春江', description: '花月夜' }, '@听雨 在Quillet发布了新作品，快点开瞅瞅！', '花月夜'],
  [{ description: '<p>\u3000与@[望舒](id:42)\n同游 </p>' }, ' 与@望舒 同游 ', byAuthor],
  [{ description: `${'字'.repeat(99)}🌙` }, '字'.repeat(99), byAuthor],
  [{ shareInfo: { shareTitle: '甲', shareDescription: '乙' }, title: '春江花月夜' }, '甲', '乙'],
])('title and description of a shared work, case %#', (fields, title, description) => {
  expect([getShareTitle({ ...works, ...fields }), getShareDescription({ ...works, ...fields })]).toEqual([
    title,
    description,
  ]);
});

test('links to the public page, with `hash_id` if the work has one', () => {
  expect(getShareLink(works)).toBe('https://site/works/detail/ab');
  expect(getShareLink({ ...works, hash_id: undefined })).toBe('https://site/works/detail/1');
  expect(getShareLink({ ...works, shareInfo: { shareLink: 'https://own' } })).toBe('https://own');
});

const link = 'https://site/works/detail/ab';
const poster = { uri: 'file:///poster.jpg', size: 16_000_000 };
test.each<[ShareTarget, typeof poster | undefined, Partial<ShareMessage>]>([
  ['wechat', undefined, { type: 'news', thumbImage: 'thumb', imageUrl: 'image', webpageUrl: link }],
  ['qq', undefined, { type: 'news', imageUrl: 'thumb' }],
  ['weibo', undefined, { description: `#诗词# @听雨 在Quillet...点我看完整作品 >> ${link} - 听雨@QuilletAPP` }],
  ['circle', poster, { type: 'imageFile', title: '#Quillet·一图一句#', imageUrl: poster.uri, quality: 0.4 }],
  ['qq', poster, { scale: 0.25 }],
  ['weibo', poster, { description: '#诗词# #Quillet·一图一句# - 听雨@QuilletAPP' }],
])('creates the message for %s', async (target, file, message) => {
  expect(await worksMessage(target, { ...works, description: '春江花月夜' }, file)).toMatchObject(message);
});

describe('a share', () => {
  const ask = jest.fn();
  beforeEach(() => {
    jest.useFakeTimers();
    globalThis.post = ask.mockReset().mockResolvedValue({ shares: 3 });
    Works.setWorksList(works);
  });
  afterEach(() => {
    jest.runAllTimers();
    jest.useRealTimers();
  });

  test.each([
    ['has succeeded', async () => true, 3, ['分享已完成']],
    ['was cancelled', async () => false, 2, []],
    ['failed', () => Promise.reject(new Error()), 2, ['分享失败了']],
    ['was too large', () => Promise.reject(new Error('图片数据错误')), 2, ['图片数据错误，暂时无法分享到QQ']],
  ])('updates the count and shows a toast if it %s', async (_, answer, shares, notices) => {
    kit.send.mockImplementation(answer);
    await sendWorks('circle', works);
    jest.advanceTimersByTime(1000);
    expect(ask.mock.calls.map(([{ url, data }]) => [url, data])).toEqual(
      shares === 3 ? [[API.events.shareLog, { type: 'weixin-2', works_id: 1 }]] : [],
    );
    expect(Works.getWorksItem(1)!.shares).toBe(shares);
    expect(toasts()).toEqual(notices);
  });

  test('keeps the count if the server doesn’t return a new one', async () => {
    kit.send.mockResolvedValue(true);
    ask.mockResolvedValue({});
    await sendWorks('circle', works);
    expect(Works.getWorksItem(1)!.shares).toBe(2);
  });

  test('needs the permission of the original author, not of the user who reposted the work', async () => {
    globalThis.User = new User(user);
    globalThis.User.isLogin = true;
    const show = jest.spyOn(Siblings, 'show').mockReturnValue(1);
    const other = { ...works, id: 2, user: { ...user, user_id: 6 } };
    await shareWorks({ ...works, forwardWorks: other });
    expect(toasts()).toEqual(['该作品发布者设置了不允许分享']);
    expect(show).not.toHaveBeenCalled();
  });

  test('shows the menu to report the work if its author doesn’t allow sharing', async () => {
    globalThis.User = new User({ ...user, user_id: 7 });
    globalThis.User.isLogin = true;
    const show = jest.spyOn(Siblings, 'show').mockReturnValue(1);
    const repost = { ...works, id: 2, user: { ...user, user_id: 6 }, allowShare: true, forwardWorks: works };
    for (const item of [works, repost]) {
      await shareWorks(item);
      expect(toasts()).toEqual(['该作品发布者设置了不允许分享']);
      expect(show.mock.lastCall![0]).toMatchObject({ type: WorksActionSheet, props: { item } });
    }
  });
});
