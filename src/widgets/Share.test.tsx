import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';

import { backKey } from '@/platform/backKey';
import type { ShareMessage, Sharing, ShareTarget } from '@/platform/contracts';
import { otherApps } from '@/platform/otherApps';
import { sharing } from '@/platform/sharing';
import { Siblings } from '@/services/Siblings';
import { toastStore } from '@/services/toasts';

import { Share, type ShareRecord } from './Share';

jest.mock('@/platform/sharing', () => ({ sharing: { send: jest.fn() } }));
jest.mock('@/platform/backKey', () => ({ backKey: { addListener: jest.fn(() => jest.fn()) } }));
jest.mock('@/platform/deployment', () => ({
  deployment: { get: (name: string) => (name === 'shareThumbnail' ? name : '') },
}));

const kit = sharing as jest.Mocked<Sharing>;
const isInstalled = jest.spyOn(otherApps, 'isInstalled');

const page: ShareRecord = { type: 'news', title: '每周精选', url: 'https://quillet.test/features' };
const picture: ShareRecord = { type: 'picture', title: '名片', image: 'file:///card.jpg' };

beforeEach(() => {
  jest.useFakeTimers();
  isInstalled.mockResolvedValue(true);
  kit.send.mockReset().mockResolvedValue(true);
});
afterEach(() => jest.useRealTimers());

const wait = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

async function open(record: ShareRecord, isSiblings = false) {
  const panel = createRef<Share>();
  render(<Share ref={panel} isSiblings={isSiblings} />);
  act(() => panel.current!.toggleShare(record, { title: '分享给好友' }));
  await wait(300);
}

const offered = () => ['微信', '朋友圈', '微博', 'QQ'].filter((caption) => screen.queryByText(caption));

test('offers the apps that the record allows and the phone has installed', async () => {
  await open({ ...page, platforms: [] });
  expect(offered()).toEqual(['微信', '朋友圈', '微博', 'QQ']);
  screen.unmount();

  isInstalled.mockImplementation(async (app) => app === 'qq');
  await open(page);
  expect(offered()).toEqual(['微博', 'QQ']);
  screen.unmount();
  await open({ ...page, platforms: ['wechat', 'circle'] });
  expect(offered()).toEqual([]);
});

test.each<[string, ShareTarget, ShareRecord, Partial<ShareMessage>]>([
  [
    '微信',
    'wechat',
    page,
    { type: 'news', webpageUrl: page.url, thumbImage: 'shareThumbnail', imageUrl: 'shareThumbnail' },
  ],
  ['微博', 'weibo', page, { description: `来自Quillet的图片分享 点我查看 >> ${page.url}` }],
  ['QQ', 'qq', picture, { type: 'imageFile', thumbImage: picture.image, imageUrl: picture.image }],
  [
    '朋友圈',
    'circle',
    { ...picture, image: 'https://a.b/c.jpg', thumb: 'file:///t.jpg' },
    { type: 'imageUrl', thumbImage: 'file:///t.jpg' },
  ],
])('passes the message to %s', async (caption, target, record, message) => {
  await open(record);
  fireEvent.press(screen.getByText(caption));
  await wait(0);
  expect(kit.send).toHaveBeenCalledWith(target, expect.objectContaining(message));
});

test.each([
  ['succeeds', async () => true, '分享已完成'],
  ['is cancelled', async () => false, undefined],
  ['fails', () => Promise.reject(new Error()), '分享失败了'],
])('shows the result when sharing to WeChat Moments %s', async (_outcome, answer, notice) => {
  kit.send.mockImplementation(answer);
  await open(page);
  fireEvent.press(screen.getByText('朋友圈'));
  await wait(1000);
  expect(toastStore.current().map(({ content }) => content)).toEqual(notice ? [notice] : []);
  await wait(5000);
});

test.each([
  ['its button', () => void fireEvent.press(screen.getByText('取消'))],
  ['the back key', () => act(() => void jest.mocked(backKey.addListener).mock.lastCall![0]())],
])('%s closes the panel and its overlay, but no other overlay', async (_way, close) => {
  const closeOverlays = jest.spyOn(Siblings, 'destroy').mockClear();
  await open(page, true);
  close();
  await wait(300);
  expect(closeOverlays).toHaveBeenCalledTimes(1);
  expect(offered()).toEqual([]);
});
