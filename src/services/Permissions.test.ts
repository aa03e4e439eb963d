/*
 * Plays through permission requests on both platforms, with the system's answers and the alerts
 * replaced. `phone` sets the platform and the answers, `outcome` looks at a request without
 * waiting for it to finish, and `press` plays the user's tap on the latest alert. On Android a
 * request can stay open between those steps, so one promise is often inspected twice. Alerts
 * collect in `shown`, in the order in which they appear.
 */
import { alerts } from '@/platform/alerts';
import type { AlertButton, PermissionStatus } from '@/platform/contracts';
import { links } from '@/platform/links';
import { permissionService } from '@/platform/permissionService';
import { system } from '@/platform/system';

import { Permissions } from './Permissions';

let shown: { title: string; message?: string; buttons: AlertButton[] }[];
let asked: jest.SpyInstance;

/**
 * `checked` is the status before the request, which only the Android path reads. `answer` is what
 * the system dialogue returns, or the error with which it fails.
 */
function phone(os: 'ios' | 'android', checked: PermissionStatus, answer: PermissionStatus | Error) {
  jest.replaceProperty(system, 'os', os);
  jest.spyOn(permissionService, 'check').mockResolvedValue(checked);
  asked = jest.spyOn(permissionService, 'request');
  if (answer instanceof Error) asked.mockRejectedValue(answer);
  else asked.mockResolvedValue(answer);
}

/** Returns the result of a permission request, or "unanswered" if the request still waits for the user. */
async function outcome(request: Promise<unknown>) {
  let result: unknown = 'unanswered';
  request.then(
    (value) => (result = value),
    (failure) => (result = failure),
  );
  // The timer fires after the pending promise callbacks have run, so a request that doesn't wait
  // for a tap has stored its result by then.
  await new Promise((resolve) => setTimeout(resolve));
  return result;
}

/**
 * Reads the latest alert, so call it before another one appears.
 */
const buttons = () => shown.at(-1)?.buttons.map(({ text }) => text);
const press = (text: string) =>
  shown
    .at(-1)
    ?.buttons.find((button) => button.text === text)
    ?.onPress?.();

beforeEach(() => {
  shown = [];
  jest.spyOn(alerts, 'show').mockImplementation((title, message, given = []) => {
    shown.push({ title, message, buttons: given });
  });
});

// Also restores `system.os`, which `phone` replaces.
afterEach(() => jest.restoreAllMocks());

test('Android: does not ask again for access that was granted before', async () => {
  phone('android', 'granted', 'granted');
  expect(await outcome(Permissions.requestPhotos())).toBe('ok');
  expect(shown).toEqual([]);
  expect(asked).not.toHaveBeenCalled();
});

test('Android: opens the system dialogue only after the user has accepted the explanation', async () => {
  phone('android', 'denied', 'blocked');
  const request = Permissions.requestPhotos();
  expect(await outcome(request)).toBe('unanswered');
  expect(shown[0].title).toBe('请允许Quillet使用存储权限');
  // Cancelling rejects at once, so the system dialogue isn't used up on a user who would refuse.
  press('取消');
  expect(await outcome(request)).toBe('error');
  expect(asked).not.toHaveBeenCalled();

  const second = Permissions.requestPhotos();
  expect(await outcome(second)).toBe('unanswered');
  press('确定');
  expect(await outcome(second)).toBe('error');
  // Index 2, because both requests showed an explanation first, at 0 and 1.
  expect(shown[2]).toMatchObject({ title: '请开启存储权限', message: '请在系统设置里允许App使用存储权限' });
  // The button that opens the settings is added on iOS alone.
  expect(buttons()).toEqual(['确定']);
});

test('Android: explains that phone numbers are sent before it requests access to the contacts', async () => {
  phone('android', 'denied', 'granted');
  const request = Permissions.requestContacts();
  expect(await outcome(request)).toBe('unanswered');
  expect(asked).not.toHaveBeenCalled();
  expect(shown[0].message).toContain('手机号会发送给Quillet');
  press('确定');
  expect(await outcome(request)).toBe('ok');
});

test('iOS: offers to open the system settings after a refusal, also for silent requests', async () => {
  const openSettings = jest.spyOn(links, 'openSettings').mockResolvedValue(true);
  phone('ios', 'denied', 'denied');
  expect(await outcome(Permissions.requestPhotos())).toBe('error');
  expect(shown[0]).toMatchObject({ title: '请开启相册权限', message: '请在系统设置里允许App使用相册权限' });
  // `showAlert: false` silences a request that fails, not a refusal by the user, so the alert
  // still appears.
  expect(await outcome(Permissions.requestLocation({ showAlert: false }))).toBe('error');
  expect(shown[1].title).toBe('没有获取到您的位置');
  press('去设置');
  expect(openSettings).toHaveBeenCalled();
});

test('treats a failed request as a refusal', async () => {
  phone('ios', 'denied', new Error('no service'));
  expect(await outcome(Permissions.requestLocation({ showAlert: false }))).toBe('error');
  // Here the request itself failed, so the silent call shows nothing. The camera and contacts
  // calls below aren't silent and add one alert each.
  expect(shown).toEqual([]);
  expect(await outcome(Permissions.requestCamera())).toBe('error');
  expect(await outcome(Permissions.requestContacts())).toBe('error');
  expect(shown.map(({ title }) => title)).toEqual(['请开启相机权限', '请开启通讯录权限']);
});
