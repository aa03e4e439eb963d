/*
 * Signs users in through an outside account, whose consent page appears in an iframe, and follows
 * them until the app regards them as signed in. The tests share one app but use separate pages.
 * They read the verification code from the messages that the app's server has recorded, and check
 * the result through the page's global `User`.
 */
import type { Page } from 'playwright-core';

import { api } from '../server/endpoints';
import { until } from '../server/testCaller';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;

beforeAll(async () => {
  app = await openApp({ isPlain: true });
});
afterAll(() => app?.close());

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const company = (page: Page) => page.frameLocator('iframe[title=授权登录]');

/**
 * Tries to sign in without consent first, to see the request for it, then ticks the box. The page
 * is left ready for a sign-in that hasn't been started yet.
 */
async function comeToSignIn(page: Page) {
  await page.getByRole('tab', { name: '我的' }).click();
  await button(page, '微信登录').click();
  await page.getByText('请阅读并勾选同意用户协议和隐私政策').waitFor();
  await page.getByRole('checkbox').click();
  await untilStill(page);
}

test('a user signs in with WeChat, the first time with a phone number, later without', async () => {
  const page = await app.openAs(0);
  await comeToSignIn(page);
  await button(page, '微信登录').click();
  // A refusal must leave the form usable: the same button is clicked again below, without ticking
  // the box a second time.
  await company(page).getByText('拒绝').click();
  await page.getByText('登录失败了，请重试').waitFor();
  await button(page, '确定').click();
  await untilStill(page);

  await button(page, '微信登录').click();
  await company(page).getByLabel('昵称').fill('山月');
  await company(page).getByText('同意', { exact: true }).click();
  await page.getByText('绑定手机号').waitFor();
  await page.getByPlaceholder('输入手机号').fill('13800000003');
  // Holds back only the response. The server has already sent the code, so it can be read from
  // `messages` before the release.
  const line = await holdAnswer(page, api.sendVerify);
  await button(page, '获取验证码').click();
  const { text } = await until(() => app.messages.at(-1));
  // The response comes while the user is typing in another field, which must keep the focus.
  const name = page.getByPlaceholder('设置昵称（20字以内）');
  await name.fill('清');
  line.release();
  await button(page, '60秒').waitFor();
  // Types into whichever element has the focus. If the response had moved it, the name would still
  // be `清`.
  await page.keyboard.type('风');
  expect(await name.inputValue()).toBe('清风');
  await page.getByPlaceholder('输入验证码').fill(/\d{6}/.exec(text)![0]);
  await button(page, '确定').click();
  await page.getByRole('alertdialog', { name: '绑定成功' }).getByRole('button').click();
  await page.getByRole('tab', { name: '我的', selected: true }).waitFor();
  expect(await page.evaluate(() => User.isLogin)).toBe(true);

  await page.evaluate(() => User.logout());
  await page.getByRole('tab', { name: '首页' }).click();
  await comeToSignIn(page);
  // The account now has a phone number, so consent alone must lead to the user's own tab, without
  // the form in between.
  await button(page, '微信登录').click();
  await company(page).getByText('同意', { exact: true }).click();
  await page.getByRole('tab', { name: '我的', selected: true }).waitFor();
  expect(await page.evaluate(() => User.isLogin)).toBe(true);
});

test('a user who signs in with Apple can skip the phone number', async () => {
  const page = await app.openAs(0);
  await comeToSignIn(page);
  await button(page, 'Apple登录').click();
  await company(page).getByLabel('昵称').fill('云归');
  await company(page).getByText('同意', { exact: true }).click();
  await page.getByText('跳过', { exact: true }).click();
  await page.getByRole('tab', { name: '我的', selected: true }).waitFor();
  // The name comes from the consent page, since the step that was skipped is the one that would
  // have asked for more.
  expect(await page.evaluate(() => User.username)).toBe('云归');
});
