/*
 * Goes through the ways to sign in: registration, password reset, captcha, completing a profile,
 * and returning to the place where a guest was asked to sign in. The tests share one app and the
 * variable `mobile`, which the helpers type into the form and expect as the receiver of text
 * messages. Codes are read from the messages that the app's service has collected. The tests have
 * to run in order, because some use an account that an earlier one has created.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { until } from '../server/testCaller';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

/**
 * A test that needs another account sets this before it calls the helpers. The tests for the
 * forgotten password and the captcha don't set it, so they use 13700001235, which the second test
 * registers.
 */
let mobile = '13700001234';

let app: OpenApp;

beforeAll(async () => {
  app = await openApp();
});
// `app` is still undefined if `openApp` has failed, and then there is nothing to close.
afterAll(() => app?.close());

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder).last();

/** Calls `ask`, which makes the app request a text message, and returns the code in this message. */
async function getCode(ask: () => Promise<void>): Promise<string> {
  // The count is taken before the request, so that a code from an earlier message is never
  // returned. With 2 messages before, the function waits for the third.
  const before = app.messages.length;
  await ask();
  await until(() => app.messages.length > before);
  const { mobile: receiver, text } = app.messages.at(-1)!;
  expect(receiver).toBe(mobile);
  return /\d{6}/.exec(text)![0];
}

/** Opens the sign-in form in a new browser window without any stored user. */
async function comeToSignIn(): Promise<Page> {
  const page = await app.openAs(0);
  await page.getByRole('tab', { name: '我的' }).click();
  await enterMobile(page);
  return page;
}

async function enterMobile(page: Page) {
  // The first click only brings up the request to accept the terms. The form for the phone number
  // opens with the second click, after the box has been ticked.
  await button(page, '手机号快速登录注册').click();
  await page.getByText('请阅读并勾选同意用户协议和隐私政策').waitFor();
  await page.getByRole('checkbox').click();
  await untilStill(page);
  await button(page, '手机号快速登录注册').click();
  await field(page, '输入手机号').fill(mobile);
  await untilStill(page);
}

/** Waits first, because the app takes two screens that are opened within 300 ms for a double tap and ignores one. */
async function enterCode(page: Page, code: string) {
  await field(page, '输入验证码').fill(code);
  await untilStill(page);
  await page.keyboard.press('Enter');
}

/**
 * Guests can select this tab, too, so the selected tab alone proves nothing. The sign-in button
 * must also have left the document.
 */
const isSignedIn = async (page: Page) => {
  await page.getByRole('tab', { name: '我的', selected: true }).waitFor();
  await button(page, '手机号快速登录注册').waitFor({ state: 'detached' });
};

async function chooseAvatar(page: Page) {
  await button(page, '设置头像').click();
  // The wait starts before the click that opens the chooser. If it started afterwards, the event
  // could be missed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '从相册中选取').click();
  const photo = sharp({ create: { width: 300, height: 200, channels: 3, background: '#3d4a52' } });
  await (await chooser).setFiles({ name: '我.png', mimeType: 'image/png', buffer: await photo.png().toBuffer() });
  // While the sheet is open, the button below it is inaccessible, too.
  await button(page, '从相册中选取').waitFor({ state: 'hidden' });
  // The avatar is cropped in the same way as in the user's profile.
  await button(page, '设置头像').waitFor({ state: 'hidden' });
  await untilStill(page);
  await button(page, '确定').last().click();
  // The image inside the button shows that the cropped picture has arrived in the form.
  await button(page, '设置头像').locator('img').waitFor();
  await untilStill(page);
}

it('creates an account with a name, an avatar and interests', async () => {
  const page = await comeToSignIn();
  const code = await getCode(() => button(page, '获取验证码').click());
  await page.getByText('至+86 137 0000 1234').waitFor();
  await enterCode(page, code);

  await field(page, '设置昵称（20字以内）').fill('山月');
  // The first round types the password and the second one its repetition.
  for (let further = 0; further < 2; further++) {
    // Enter moves the focus to the next field.
    await page.keyboard.press('Enter');
    await page.keyboard.type('old secret');
  }
  await chooseAvatar(page);
  await button(page, '确定').click();

  await page.getByRole('radio', { name: '女' }).click();
  await button(page, '设置生日').click();
  await page.getByRole('radio', { name: '1992年' }).click();
  await untilStill(page);
  await button(page, '确 定').click();
  // Only the year was chosen, so the month and the day stay at the first of January.
  await button(page, '1992-01-01').waitFor();
  await button(page, '下一步').click();
  await untilStill(page);
  await page.getByRole('checkbox', { name: '花草' }).click();
  await button(page, '开启Quillet').click();
  await isSignedIn(page);

  const row = app.service.db.prepare('SELECT * FROM users WHERE mobile = ?').get(mobile);
  expect(row).toMatchObject({ username: '山月', sex: 2, birthday: '1992-01-01', interests: '["花草"]' });
  expect((row as { avatar: string }).avatar).toMatch(/^\/uploads\//);

  await page.getByRole('tab', { name: '首页' }).click();
  await page.getByText('和TA们一起交流吧！').waitFor();
  // The user must still be signed in after a reload, when nothing is left in the page's memory.
  await page.reload();
  await page.getByRole('tab', { name: '我的' }).click();
  await isSignedIn(page);
});

it('signs new users in where they are if they have closed the sign-in before the response', async () => {
  mobile = '13700001235';
  const page = await app.openAs(0, 'worksDetail', { worksId: 7 });
  const follow = page.getByText('关注', { exact: true }).filter({ visible: true }).first();
  await follow.click();
  await enterMobile(page);
  await enterCode(page, await getCode(() => button(page, '获取验证码').click()));
  await field(page, '设置昵称（20字以内）').fill('溪云');
  await field(page, '请输入登录密码').fill('old secret');
  await field(page, '再输入一次登录密码').fill('old secret');
  // The response must be held before Enter sends the form. Otherwise it could arrive before the
  // screens are closed.
  const line = await holdAnswer(page, api.register);
  await page.keyboard.press('Enter');
  await line.isAsked;
  // The number of open screens isn't fixed here, so Escape is pressed until the work with its
  // follow button is visible again.
  while (!(await follow.isVisible())) {
    await page.keyboard.press('Escape');
    await untilStill(page);
  }
  line.release();
  await page.getByText('登录成功').waitFor();
  await untilStill(page);
  // The late response must sign the user in without moving them away from the work.
  expect([await follow.isVisible(), await page.evaluate(() => User.username)]).toEqual([true, '溪云']);

  // A guest who comes to the home tab afterwards isn't shown the people whom new users could follow.
  await page.evaluate(() => User.logout());
  // The clock is replaced before the home tab opens, so that timers started there obey `runFor`,
  // which passes 4 seconds without a real wait.
  await page.clock.install();
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: '首页' }).waitFor();
  await page.clock.runFor(4000);
  await untilStill(page);
  expect(await page.getByText('和TA们一起交流吧！').isVisible()).toBe(false);
});

it('lets users reset a forgotten password and sign in with the new one', async () => {
  const page = await comeToSignIn();
  await button(page, '账号密码登录').click();
  await field(page, '输入密码').fill('forgotten');
  await page.keyboard.press('Enter');
  await page.getByText('手机号或密码不正确').waitFor();

  await button(page, '忘记密码？').click();
  await button(page, '下一步').waitFor();
  await untilStill(page);
  // The phone number is filled in already, and the field for the code has the focus.
  const code = await getCode(() => button(page, '获取验证码').click());
  await page.getByText(/^\d+秒$/).waitFor();
  await page.keyboard.type(code);
  await button(page, '下一步').click();
  await field(page, '请输入新密码').fill('new secret');
  await field(page, '请确认新密码').fill('new secret');
  // The request arrives, and only the response is lost.
  await page.route(`**${api.resetpwd}`, async (route) => void (await route.fetch(), await route.abort()), { times: 1 });
  await button(page, '重置密码').click();
  await page.getByText('密码重置成功，请使用新密码登录').waitFor();
  await untilStill(page);

  await field(page, '输入密码').fill('new secret');
  await button(page, '确定').click();
  await isSignedIn(page);
});

it('requires a captcha after several codes for the same phone number', async () => {
  const page = await comeToSignIn();
  const { db, now } = app.service;
  const sent = db.prepare('INSERT INTO smsSent VALUES (?, ?, ?)');
  // The earlier codes are written straight to the database, which avoids waiting for the countdown
  // between real requests.
  for (let count = 0; count < 3; count++) sent.run(mobile, 'new password', now() - 600);

  await button(page, '获取验证码').click();
  await page.getByRole('dialog').locator('img').waitFor({ state: 'attached' });
  const typed = page.getByRole('textbox', { name: '图形验证码' });
  await typed.fill('?');
  await page.keyboard.press('Enter');
  await page.getByText('图形验证码不正确').waitFor();
  // The answer is only in the picture for users, so the test reads it from the database. `pluck`
  // makes `get` return the bare value instead of a row.
  await typed.fill(String(db.prepare('SELECT answer FROM captchas').pluck().get()));
  // Here, Enter in the captcha field is what requests the message, so it is the action passed to
  // `getCode`.
  await enterCode(page, await getCode(() => page.keyboard.press('Enter')));
  await isSignedIn(page);
});

it('asks users with a generated name to choose their own first', async () => {
  mobile = '13800000013';
  const page = await comeToSignIn();
  await enterCode(page, await getCode(() => button(page, '获取验证码').click()));
  await field(page, '设置昵称（20字以内）').fill('一盏茶');
  await page.getByRole('radio', { name: '男' }).click();
  await chooseAvatar(page);
  // The code has been accepted, but the user doesn't count as signed in until the profile is
  // completed.
  expect(await page.evaluate(() => User.isLogin)).toBe(false);
  await button(page, '完成').click();
  await isSignedIn(page);
  expect(await page.evaluate(() => User.username)).toBe('一盏茶');
});

it("returns a guest who liked a work far down the feed to this work after signing in, with the user's likes", async () => {
  const userId = 5;
  const { db } = app.service;
  mobile = db.prepare('SELECT mobile FROM users WHERE id = ?').pluck().get(userId) as string;
  // The user likes all works, so every heart must be on after signing in. `OR IGNORE` skips likes
  // that are already stored.
  db.prepare('INSERT OR IGNORE INTO worksLikes SELECT id, ?, 0 FROM works').run(userId);
  const page = await app.openAs(0);
  const feed = page.getByRole('tabpanel').filter({ visible: true });
  const hearts = feed.getByRole('button', { name: /^已?点赞/ });
  await hearts.first().waitFor();
  // Wheel events go to the element under the pointer, so it has to be over the feed before
  // scrolling.
  await page.mouse.move(200, 400);
  for (let turn = 0; turn < 4; turn++) {
    await page.mouse.wheel(0, 1500);
    await untilStill(page);
  }
  // Returns the position and state of the hearts on the screen. Those within 100 pixels of the top
  // or bottom edge are left out.
  const inSight = () =>
    hearts.evaluateAll((all) =>
      all
        .map((heart) => ({ place: heart.getBoundingClientRect(), isOn: heart.ariaLabel?.startsWith('已') }))
        .filter(({ place: { x, y } }) => x > 0 && x < innerWidth && y > 100 && y < innerHeight - 100)
        .map(({ place: { x, y }, isOn }) => ({ x, y, isOn })),
    );
  const before = await inSight();
  // At least one heart must be off for the guest, or the later change to all hearts on would prove
  // nothing.
  expect(before.map(({ isOn }) => isOn)).toContain(false);
  await page.mouse.click(before[0].x + 5, before[0].y + 5);
  await enterMobile(page);
  await enterCode(page, await getCode(() => button(page, '获取验证码').click()));
  await feed.waitFor();
  await untilStill(page);
  // The likes can arrive after the feed is shown. `every` is also true for an empty list, so the
  // comparison below is needed to prove that the hearts are there.
  await until(async () => (await inSight()).every(({ isOn }) => isOn));
  // Equal coordinates mean that the feed is at the same scroll position as before.
  expect(await inSight()).toEqual(before.map((heart) => ({ ...heart, isOn: true })));
});
