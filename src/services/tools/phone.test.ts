import { deployment } from '@/platform/deployment';
import { links } from '@/platform/links';
import { nativeTools } from '@/platform/nativeTools';
import { network } from '@/platform/network';
import { statusBar } from '@/platform/statusBar';
import { system } from '@/platform/system';

import { toastStore } from '../toasts';
import { deviceTools } from './device';
import { toast } from './feedback';
import { offlineNotice } from './offlineNotice';
import { openAppUrl, type OutsideShop } from './shops';

afterEach(() => jest.restoreAllMocks());

test.each([
  ['light', 'dark-content'],
  ['dark-content', 'light-content'],
  ['default', 'light-content'],
])('the dark theme turns the status bar style "%s" into "%s"', (asked, shown) => {
  const setStyle = jest.spyOn(statusBar, 'setStyle').mockImplementation();
  const setHidden = jest.spyOn(statusBar, 'setHidden').mockImplementation();
  deviceTools.setStatusBarStyle(asked);
  expect(setStyle).toHaveBeenCalledWith(shown);
  expect(setHidden).toHaveBeenCalledWith(false);
});

test('a phone without a push service gives no device id', async () => {
  await expect(deviceTools.getPushServiceDeviceId()).rejects.toBe('error');
  jest.replaceProperty(system, 'os', 'android');
  await expect(deviceTools.getPushServiceDeviceId()).rejects.toBe('error');
  nativeTools.getPushServiceDeviceId = async () => 'phone-1';
  await expect(deviceTools.getPushServiceDeviceId()).resolves.toBe('phone-1');
  delete nativeTools.getPushServiceDeviceId;
});

test('the install channel falls back to the name of the system', async () => {
  expect(await deviceTools.getChannel()).toBe('ios');
  jest.replaceProperty(system, 'os', 'android');
  expect(await deviceTools.getChannel()).toBe('android');
});

test('a text takes the place of the one before it', () => {
  jest.useFakeTimers();
  toast('昵称请不要超过12个字');
  toast('顶上', { position: 30 });
  toast('请输入密码');
  expect(toastStore.current().map(({ content }) => content)).toEqual(['顶上', '请输入密码']);
  jest.runAllTimers();
  expect(toastStore.current()).toEqual([]);
  jest.useRealTimers();
});

test('a lost network shows one banner until the connection is back', async () => {
  jest.useFakeTimers();
  const isConnected = jest.spyOn(network, 'isConnected').mockResolvedValue(false);
  const lost = { isConnected: false };
  await Promise.all([offlineNotice.showNetInfo(lost), offlineNotice.showNetInfo(lost)]);
  expect(toastStore.current()).toHaveLength(1);
  isConnected.mockRejectedValue(new Error('no answer'));
  await offlineNotice.showNetInfo(lost);
  expect(toastStore.current()).toHaveLength(1);
  await offlineNotice.showNetInfo({ isConnected: true });
  expect(toastStore.current()).toEqual([]);
  jest.useRealTimers();
});

describe('item pages of outside shops', () => {
  const shops: OutsideShop[] = [
    { host: 'item.shop.test', id: 'query', appLinks: ['shop://item?id={id}', 'sister://item/{id}'] },
    { host: 'mall.test', id: 'path', appLinks: ['mall://open?params={"item":"{id}"}'] },
  ];

  test.each([
    ['https://item.shop.test/i.htm?id=4&x=1', ['shop://'], 'shop://item?id=4'],
    ['https://item.shop.test/i.htm?id=4%26a', ['sister://'], 'sister://item/4%26a'],
    ['https://item.shop.test/i.htm?id=4', [], 'https://item.shop.test/i.htm?id=4'],
    ['https://mall.test/p/77.html', ['mall://'], 'mall://open?params={"item":"77"}'],
    ['https://mall.test/p/about', ['mall://'], undefined],
    ['https://elsewhere.test/?id=4', ['shop://'], undefined],
  ])('%s with the apps %j opens %s', async (address, installed: string[], opened) => {
    jest.spyOn(deployment, 'get').mockReturnValue(JSON.stringify(shops));
    let shown: string | undefined;
    jest.spyOn(links, 'open').mockImplementation(async (link) => {
      if (!['https://', ...installed].some((app) => link.startsWith(app))) throw new Error('No such app');
      shown = link;
    });
    await openAppUrl(address);
    expect(shown).toBe(opened);
  });
});
