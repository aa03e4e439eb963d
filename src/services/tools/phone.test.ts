/*
 * Tests the helpers that reach the device: status bar, push id, app store, toasts, offline banner
 * and links into shop apps. Spies or replaced properties take the place of the platform's answers.
 * Toasts live in a module-wide list, so tests that show them also empty it before they end.
 */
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

// The theme inverts the requested style. Whatever isn't one of the two light names counts as dark,
// so "default" gives light content.
test.each([
  ['light', 'dark-content'],
  ['dark-content', 'light-content'],
  ['default', 'light-content'],
])('with the dark theme, the status bar style "%s" becomes "%s"', (asked, shown) => {
  const setStyle = jest.spyOn(statusBar, 'setStyle').mockImplementation();
  const setHidden = jest.spyOn(statusBar, 'setHidden').mockImplementation();
  deviceTools.setStatusBarStyle(asked);
  expect(setStyle).toHaveBeenCalledWith(shown);
  expect(setHidden).toHaveBeenCalledWith(false);
});

test('rejects the request for a device id if the phone has no push service', async () => {
  // Without the native function, iOS would never call back, so the code answers for it. On Android
  // the missing promise resolves to undefined, which is rejected in the same way.
  await expect(deviceTools.getPushServiceDeviceId()).rejects.toBe('error');
  jest.replaceProperty(system, 'os', 'android');
  await expect(deviceTools.getPushServiceDeviceId()).rejects.toBe('error');
  nativeTools.getPushServiceDeviceId = async () => 'phone-1';
  await expect(deviceTools.getPushServiceDeviceId()).resolves.toBe('phone-1');
  // This function was assigned directly, so `restoreAllMocks` wouldn't remove it.
  delete nativeTools.getPushServiceDeviceId;
});

test('uses the name of the platform if the app store is unknown', async () => {
  expect(await deviceTools.getChannel()).toBe('ios');
  jest.replaceProperty(system, 'os', 'android');
  expect(await deviceTools.getChannel()).toBe('android');
});

test('a toast replaces the previous one at the same position', () => {
  jest.useFakeTimers();
  toast('昵称请不要超过12个字');
  toast('顶上', { position: 30 });
  toast('请输入密码');
  // Toasts without a position share -60, so the third replaces the first. The one at 30 stays.
  expect(toastStore.current().map(({ content }) => content)).toEqual(['顶上', '请输入密码']);
  jest.runAllTimers();
  expect(toastStore.current()).toEqual([]);
  jest.useRealTimers();
});

test('shows one banner for as long as the device is offline', async () => {
  jest.useFakeTimers();
  const isConnected = jest.spyOn(network, 'isConnected').mockResolvedValue(false);
  const lost = { isConnected: false };
  // Both calls wait for the network before either looks at `netAlerting`. The first to resume sets
  // it, and the second then returns without a banner.
  await Promise.all([offlineNotice.showNetInfo(lost), offlineNotice.showNetInfo(lost)]);
  expect(toastStore.current()).toHaveLength(1);
  // A failed check says nothing about the connection, so the visible banner stays.
  isConnected.mockRejectedValue(new Error('no answer'));
  await offlineNotice.showNetInfo(lost);
  expect(toastStore.current()).toHaveLength(1);
  await offlineNotice.showNetInfo({ isConnected: true });
  expect(toastStore.current()).toEqual([]);
  jest.useRealTimers();
});

describe("item pages of other companies' web shops", () => {
  const shops: OutsideShop[] = [
    { host: 'item.shop.test', id: 'query', appLinks: ['shop://item?id={id}', 'sister://item/{id}'] },
    { host: 'mall.test', id: 'path', appLinks: ['mall://open?params={"item":"{id}"}'] },
  ];

  // The columns are the address, the schemes of installed apps, and the link that opens. App links
  // are tried in order, and the web address is the last resort. An encoded "%26" stays encoded in
  // the app link. If the host is unknown or the path has no id, nothing opens.
  test.each([
    ['https://item.shop.test/i.htm?id=4&x=1', ['shop://'], 'shop://item?id=4'],
    ['https://item.shop.test/i.htm?id=4%26a', ['sister://'], 'sister://item/4%26a'],
    ['https://item.shop.test/i.htm?id=4', [], 'https://item.shop.test/i.htm?id=4'],
    ['https://mall.test/p/77.html', ['mall://'], 'mall://open?params={"item":"77"}'],
    ['https://mall.test/p/about', ['mall://'], undefined],
    ['https://elsewhere.test/?id=4', ['shop://'], undefined],
  ])('opens %s with the installed apps %j as %s', async (address, installed: string[], opened) => {
    jest.spyOn(deployment, 'get').mockReturnValue(JSON.stringify(shops));
    let shown: string | undefined;
    jest.spyOn(links, 'open').mockImplementation(async (link) => {
      // Web addresses can be opened in every case; app links fail unless their scheme is
      // installed.
      if (!['https://', ...installed].some((app) => link.startsWith(app))) throw new Error('No such app');
      shown = link;
    });
    await openAppUrl(address);
    expect(shown).toBe(opened);
  });
});
