import type { LoginRecord } from '@/api/people';
import { Tools } from '@/services/Tools';
import { AppStore } from '@/store/AppStore';

import { checkSignIn, restoreLogin } from './startUpLogin';

jest.mock('@/services/Tools', () => ({ Tools: { alert: jest.fn() } }));

const lin: LoginRecord = { user_id: 7, username: '林间', avatar: '', token: 'a', chatId: '7-x' };
const heard: string[] = [];
EventEmitter.addListener('startup-user-login', () => heard.push('startup-user-login'));
EventEmitter.addListener('user-login', () => heard.push('user-login'));

const chatLogin = jest.fn(async () => undefined);
let getUserInfo: jest.Mock;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  heard.length = 0;
  getUserInfo = jest.fn(async () => lin);
  globalThis.IMClient = { login: chatLogin } as unknown as typeof IMClient;
  globalThis.User = {
    isLogin: true,
    token: 'a',
    checkLogin: async () => lin,
    getUserInfo,
    renewToken: jest.fn(async () => undefined),
    saveToken: jest.fn(),
    logout: jest.fn(() => Object.assign(User, { isLogin: false, token: null })),
  } as unknown as typeof User;
});
afterEach(() => jest.useRealTimers());

it('restores the sign-in, refreshes the profile and connects to the chat', async () => {
  await restoreLogin();
  expect(AppStore.getState().user).toMatchObject({ user: lin, isLogin: true });
  await jest.advanceTimersByTimeAsync(100);
  expect(heard).toEqual(['startup-user-login']);
  expect(chatLogin).toHaveBeenCalledWith({ chatId: '7-x' });
  expect(User.saveToken).toHaveBeenCalledWith(lin);
  await jest.advanceTimersByTimeAsync(5000);
  expect(heard).toEqual(['startup-user-login', 'user-login']);
});

it('retries reading the stored sign-in until the database has opened', async () => {
  const late = new Error('The browser does not open its database');
  const checkLogin = jest
    .fn(async () => {
      User.isLogin = true;
      return lin;
    })
    .mockRejectedValueOnce(late)
    .mockRejectedValueOnce(late);
  Object.assign(User, { isLogin: false, checkLogin });
  await restoreLogin();
  await jest.advanceTimersByTimeAsync(2600);
  expect(heard).toEqual(['startup-user-login']);
});

it('connects to the chat as soon as the network is available', async () => {
  getUserInfo.mockRejectedValueOnce(new Error('Network Error'));
  await restoreLogin();
  await jest.advanceTimersByTimeAsync(1000);
  expect(chatLogin).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(10_000);
  expect(chatLogin).toHaveBeenCalledTimes(1);
});

it('stays signed out if the user signs out while the sign-in is being restored', async () => {
  await restoreLogin();
  await jest.advanceTimersByTimeAsync(100);
  User.logout();
  await jest.advanceTimersByTimeAsync(5000);
  expect(heard).toEqual(['startup-user-login']);

  let answer = (_user: LoginRecord) => {};
  getUserInfo.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  Object.assign(User, { isLogin: true, token: 'a' });
  await restoreLogin();
  await jest.advanceTimersByTimeAsync(100);
  User.logout();
  chatLogin.mockClear();
  answer(lin);
  await jest.advanceTimersByTimeAsync(5000);
  expect(chatLogin).not.toHaveBeenCalled();
});

it("doesn't check the sign-in again if another request has already ended it", async () => {
  getUserInfo.mockRejectedValue({ result: 'fail', forceLogout: true, message: '请重新登录' });
  await restoreLogin();
  await checkSignIn(true);
  await jest.advanceTimersByTimeAsync(2000);
  expect(Tools.alert).toHaveBeenCalledTimes(1);
  expect(heard).toEqual([]);
});

it.each([
  [{ result: 'fail', banned: true, message: '账号已停用' }, true, 0],
  [{ result: 'fail', forceLogout: true, message: '请重新登录' }, true, 1],
  [{ message: 'Network Error' }, false, 0],
])('signs the user out only if the refusal ends the sign-in: %j', async (refusal, signsOut, alerts) => {
  getUserInfo.mockRejectedValue(refusal);
  await restoreLogin();
  await jest.advanceTimersByTimeAsync(100);
  expect(User.isLogin).toBe(!signsOut);
  expect(AppStore.getState().user.isLogin).toBe(!signsOut);
  await jest.advanceTimersByTimeAsync(1000);
  expect(Tools.alert).toHaveBeenCalledTimes(alerts);
  if (alerts) expect(Tools.alert).toHaveBeenCalledWith('提示信息', refusal.message);
});
