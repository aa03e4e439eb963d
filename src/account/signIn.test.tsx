import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';

import { keyboard } from '@/platform/keyboard';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { NotRepeated } from '@/services/sendOnce';
import { toastStore } from '@/services/toasts';

import { renderScreen } from '../../test/renderScreen';
import ForgetPwd from './ForgetPwd';
import Login from './Login';
import LoginSMS from './LoginSMS';
import Register from './Register';
import { ShareLogin } from './ShareLogin';
import { signInWithPassword } from './signIn';

jest.mock('@/platform/outsideSignIn', () => ({
  outsideSignIn: async () => ({ openid: 'abc', openid_type: 'weibo' }),
}));

const user = { user_id: 7, username: '清和', avatar: '', token: 'secret', chatId: '7-a' };

const signInScreens = ['indexTabs', 'preLogin', 'register', 'loginSMS'];
let openScreens = signInScreens;
const navigation = {
  jumpTo: jest.fn(),
  push: jest.fn(),
  close: jest.fn((routes: readonly string[]) => openScreens.some((name) => routes.includes(name))),
  isFocused: () => true,
  openScreens: () => openScreens,
  addListener: () => () => undefined,
};
const saveToken = jest.fn();
const answers: jest.Mock = jest.fn();

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  openScreens = signInScreens;
  globalThis.User = { saveToken, isLogin: false } as any;
  globalThis.IMClient = { login: async () => 'OK' } as any;
  globalThis.post = answers as any;
  NavigationStack.navigator = navigation as any;
  NavigationStack.justMoved.clear();
});
afterEach(() => jest.useRealTimers());

const open = (form: ReactElement) => renderScreen(form, navigation);
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

async function submit(placeholder: string, text: string) {
  // Text fields only become editable shortly after the screen has opened.
  await pass(200);
  const field = screen.getByPlaceholderText(placeholder);
  fireEvent.changeText(field, text);
  fireEvent(field, 'submitEditing');
  await pass(0);
}

async function signIn(answer: object, from?: string) {
  answers.mockResolvedValue(answer);
  open(<LoginSMS mobile="138 0013 8000" from={from} />);
  await submit('输入验证码', ' 123456 ');
}

test('a correct code signs in and returns to the screen that required it', async () => {
  await signIn({ result: 'success', user });
  expect(answers.mock.lastCall[0].data).toEqual({ mobile: '13800138000', code: '123456' });
  expect(saveToken).toHaveBeenCalledWith(user, 'login');
  expect(navigation.close).toHaveLastReturnedWith(true);
});

test('a sign-in from the user tab returns there', async () => {
  await signIn({ result: 'success', user }, 'userHome');
  expect(navigation.jumpTo).toHaveBeenCalledWith('IndexUserHome', { login: Date.now() });
});

test('a user who has to choose a name is not signed in yet', async () => {
  await signIn({ result: 'success', user, requireSetUsername: true });
  expect(navigation.push).toHaveBeenCalledWith('profileModal', { from: undefined, user });
  expect(saveToken).not.toHaveBeenCalled();
});

test('a new account is completed before the app is notified of the sign-in', async () => {
  await signIn({ result: 'success', user, newUser: true }, 'userHome');
  expect(navigation.push).toHaveBeenCalledWith('register3', { from: 'userHome' });
  expect(saveToken).toHaveBeenCalledWith(user);
  expect(navigation.close).not.toHaveBeenCalled();
});

test('a response after the sign-in was closed signs in and opens nothing, unless another user has signed in', async () => {
  openScreens = ['indexTabs', 'worksDetail'];
  for (const newUser of [false, true]) await signIn({ result: 'success', user, newUser }, 'userHome');
  expect(saveToken.mock.calls).toEqual([[user, 'login'], [user]]);
  expect(toastStore.current().at(-1)?.content).toBe('登录成功');
  globalThis.User.isLogin = true;
  for (const newUser of [false, true]) await signIn({ result: 'success', user, newUser });
  expect(saveToken).toHaveBeenCalledTimes(2);
  expect([navigation.push, navigation.jumpTo].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
});

test.each([
  ['last', [0, 1]],
  ['first', [1, 0]],
])('a user who goes back and tries another number gets its response, also if it comes %s', async (_, order) => {
  saveToken.mockImplementationOnce(() => {
    globalThis.User.isLogin = true;
    openScreens = ['indexTabs'];
  });
  const refusal = { result: 'fail', message: '手机号或密码不正确' };
  for (const isRefused of [true, false]) {
    const respond: ((answer: object) => void)[] = [];
    answers.mockImplementation(() => new Promise((resolve) => respond.push(resolve)));
    const attempts = ['13800138001', '13800138000'].map((mobile) => signInWithPassword(mobile, 'secret'));
    const ends = Promise.allSettled(attempts);
    for (const index of order) {
      respond[index](index && isRefused ? Promise.reject(refusal) : { user: { ...user, user_id: index } });
      await pass(0);
    }
    const last = isRefused ? { reason: refusal } : { status: 'fulfilled' };
    expect(await ends).toMatchObject([{ reason: new NotRepeated() }, last]);
  }
  expect(saveToken.mock.calls).toEqual([[{ ...user, user_id: 1 }, 'login']]);
});

test('a user who goes back and signs in with Weibo gets its response, also if it comes last', async () => {
  const respond: ((answer: object) => void)[] = [];
  answers.mockImplementation(() => new Promise((resolve) => respond.push(resolve)));
  const first = signInWithPassword('13800138000', 'secret').catch((failure) => failure);
  User.enableWechat = true;
  open(<ShareLogin isAgreed send={(request) => request()} />);
  fireEvent.press(screen.getByLabelText('微博登录'));
  await pass(0);
  for (const [index, answer] of respond.entries()) answer({ user: { ...user, user_id: index } });
  expect(await first).toEqual(new NotRepeated());
  await pass(0);
  expect(saveToken.mock.calls).toEqual([[{ ...user, user_id: 1 }, 'login']]);
});

test('a mobile number without an account starts the registration', async () => {
  await signIn({ result: 'success' }, 'index-pro');
  const account = { mobile: '13800138000', code: '123456', from: 'index-pro' };
  expect(navigation.push).toHaveBeenCalledWith('register2', account);
});

test.each([
  ['服务器开小差了，请稍候重试', async () => ({ result: 'success' })],
  ['手机号或密码不正确', () => Promise.reject({ result: 'fail', message: '手机号或密码不正确' })],
  ['网络似乎不太给力～', () => Promise.reject(new Error('Network Error'))],
])('after a failure the user stays signed out on the form and sees "%s"', async (notice, answer) => {
  answers.mockImplementation(answer);
  open(<Login />);
  await submit('请输入手机号', '13800138000');
  await submit('请输入密码', 'secret');
  expect(toastStore.current().at(-1)?.content).toBe(notice);
  expect(saveToken).not.toHaveBeenCalled();
  expect(navigation.close).not.toHaveBeenCalled();
});

test('a second tap sends no request while the first one is running', async () => {
  answers.mockReturnValue(new Promise(() => undefined));
  open(<LoginSMS mobile="138 0013 8000" />);
  for (let press = 0; press < 2; press++) await submit('输入验证码', '123456');
  expect(answers).toHaveBeenCalledTimes(1);
});

test('a user who returns to the form can still enter the code that was just sent', async () => {
  answers.mockRejectedValueOnce(new Error('Network Error'));
  answers.mockRejectedValueOnce({ result: 'fail', timeCheck: 60 });
  open(<Register />);
  // The code was sent, but the response was lost.
  await submit('输入手机号', '13800138000');
  for (const wait of [60, 40]) {
    await submit('输入手机号', '13800138000');
    expect(navigation.push).toHaveBeenLastCalledWith('loginSMS', expect.objectContaining({ wait }));
    await pass(20_000);
  }
  expect(answers).toHaveBeenCalledTimes(2);
});

test('the code screen stays closed if the user has gone on to the password before the response', async () => {
  let respond = (_: object) => {};
  answers.mockReturnValueOnce(new Promise((resolve) => (respond = resolve)));
  open(<Register />);
  await submit('输入手机号', '13800138000');
  fireEvent.press(screen.getByText('账号密码登录'));
  answers.mockRejectedValueOnce({ result: 'fail', message: '手机号或密码不正确' });
  await submit('输入密码', 'secret');
  expect(answers.mock.lastCall[0].data).toMatchObject({ mobile: '13800138000', password: 'secret' });
  respond({ timeCheck: 60 });
  await pass(0);
  expect(navigation.push).not.toHaveBeenCalled();
  // The code can still be entered, without another text message.
  fireEvent.press(screen.getByText('短信验证码登录'));
  await submit('输入手机号', '13800138000');
  expect(navigation.push).toHaveBeenCalledWith('loginSMS', expect.objectContaining({ wait: 60 }));
  expect(answers).toHaveBeenCalledTimes(2);
});

test('shows why another code was refused and when the next one can be requested', async () => {
  answers.mockRejectedValue({ result: 'fail', message: '验证码已经发送，请稍候再试', timeCheck: 90 });
  open(<LoginSMS mobile="138 0013 8000" />);
  for (let second = 0; second < 60; second++) await pass(1000);
  fireEvent.press(screen.getByText('重新获取'));
  await pass(0);
  expect(toastStore.current().at(-1)?.content).toBe('验证码已经发送，请稍候再试');
  screen.getByText('90秒');
});

test('sends a code to a corrected number immediately, but not a second one to the same number', async () => {
  answers.mockResolvedValue({ timeCheck: 60 });
  open(<ForgetPwd />);
  await pass(200);
  const type = (mobile: string) => fireEvent.changeText(screen.getByPlaceholderText('输入手机号'), mobile);
  for (const mobile of ['13800138001', '13800138000']) {
    type(mobile);
    fireEvent.press(screen.getByText('获取验证码'));
    await pass(0);
    fireEvent.press(screen.getByText('60秒'));
    await pass(0);
  }
  expect(answers.mock.calls.map(([{ data }]) => data.mobile)).toEqual(['13800138001', '13800138000']);
});

test('a code can be entered before the response to the request for it, because the SMS may be faster', async () => {
  answers.mockReturnValue(new Promise(() => undefined));
  open(<ForgetPwd typed="138 0013 8000" />);
  await pass(200);
  const focus = jest.spyOn(keyboard, 'callFor');
  fireEvent.press(screen.getByText('获取验证码'));
  expect(focus.mock.lastCall?.[0]).toMatchObject({ props: { placeholder: '输入验证码' } });
  await submit('输入验证码', '123456');
  expect(answers.mock.lastCall[0].data).toEqual({ mobile: '13800138000', code: '123456' });
});
