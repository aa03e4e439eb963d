import { join } from 'node:path';

import type { Route } from 'playwright-core';

import { api } from '../server/endpoints';
import { signInAs, until } from '../server/testCaller';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp, openScreen, signIn } from './openApp';
import { storedTexts } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

test('the profile saves a cropped avatar, a name and a region, and the settings show them', async () => {
  const page = await app.openAs(3, 'profile');
  const chooser = page.waitForEvent('filechooser');
  await page.getByLabel('更换头像').click();
  await page.getByText('从相册中选取').click();
  await (await chooser).setFiles(join(__dirname, '../assets/samples/photos/lotus.jpg'));

  const window = { x: 195, y: 360 };
  await page.getByText('确定', { exact: true }).waitFor();
  await untilStill(page);
  await page.mouse.move(window.x, window.y);
  await page.mouse.wheel(0, -300);
  await page.mouse.down();
  await page.mouse.move(window.x + 60, window.y + 40, { steps: 5 });
  await page.mouse.up();
  await page.getByText('确定', { exact: true }).click();
  await page.getByText('头像保存成功').waitFor();

  await untilStill(page);
  await page.getByText('昵称', { exact: true }).click();
  await page.getByPlaceholder('请输入昵称').fill('晚晴天');
  const otherDevice = signInAs(app, 3);
  const profile = async () => (await otherDevice.ask(api.profile)).user;
  const changed = { introduction: '在别处写的', sex: 1, birthday: '1990-02-03' };
  await otherDevice.ask(api.profileSave, { username: otherDevice.username, ...changed });
  await page.getByText('保存', { exact: true }).click();
  await page.getByText('修改完成.').waitFor();
  expect(await profile()).toMatchObject({ ...changed, username: '晚晴天' });
  await untilStill(page);

  await page.getByText('简介', { exact: true }).click();
  const introduction = page.getByPlaceholder('点击填写个人兴趣爱好、生活方式等');
  await introduction.and(page.locator(':focus')).waitFor();
  await introduction.fill('雨后的天\n最好看');
  await page.getByText('保存', { exact: true }).click();
  await until(async () => (await profile()).introduction === '雨后的天\n最好看');
  expect(await profile()).toMatchObject({ username: '晚晴天', sex: 1, birthday: '1990-02-03' });
  await untilStill(page);

  await page.getByText('地区', { exact: true }).click();
  await page.getByText('所在地区').waitFor();
  await untilStill(page);
  const isRegionShown = async () =>
    (await otherDevice.ask(api.commonData.socialContactInfo, { userId: 3 })).data.user_information_info
      .location_is_show;
  const before = await isRegionShown();
  await page.getByRole('switch', { name: '展示地区标签' }).click();
  await until(async () => (await isRegionShown()) === !before);
  await untilStill(page);
  await page.getByText('地区', { exact: true }).last().click();
  for (const region of ['中国', '四川省', '成都市', '锦江区']) {
    await page.getByText(region, { exact: true }).last().waitFor();
    await untilStill(page);
    await page.getByText(region, { exact: true }).last().click();
  }
  await page.getByRole('button', { name: '地区 四川省 成都市 锦江区' }).waitFor();
});

test('a user without a phone number adds one, even if the response is lost, and can then close the account', async () => {
  app.service.db.exec('UPDATE users SET mobile = NULL WHERE id = 5');
  const page = await app.openAs(5);
  // Until the profile has been loaded, the app assumes that the user has a phone number.
  await Promise.all([page.waitForResponse(`**${api.profile}`), openScreen(page, 'userAccount')]);
  await untilStill(page);
  await page.getByText('注销账号', { exact: true }).click();
  await page.getByText('去绑定', { exact: true }).click();
  // Address books format phone numbers like this.
  await page.getByPlaceholder('新手机号').fill('+86 139-1111-2222');
  await page.getByText('获取验证码', { exact: true }).click();
  const sms = await until(() => app.messages.find(({ mobile }) => mobile === '13911112222'));
  await page.getByPlaceholder('输入验证码').fill(/\d{6}/.exec(sms.text)![0]);

  const lose = async (route: Route) => void (await route.fetch(), await route.abort());
  await page.route(`**${api.changeMobile}`, lose, { times: 1 });
  await page.getByRole('button', { name: '保存', exact: true }).click();
  await page.getByText('手机号更改成功').waitFor();
  const { isAsked, release } = await holdAnswer(page, api.profile);
  await page.getByRole('alertdialog').getByRole('button').click();
  await isAsked;
  await untilStill(page);
  await page.getByText('注销账号', { exact: true }).click();
  await page.getByText('下一步', { exact: true }).waitFor();
  release();
  await page.getByText('139****2222').waitFor({ state: 'attached' });
});

test.each([
  ['userAccount', '修改密码'],
  ['contactsIndex', '查看通讯录好友'],
])('in %s, a user without a phone number is asked for one before using "%s"', async (screen, row) => {
  app.service.db.exec('UPDATE users SET mobile = NULL WHERE id = 6');
  const page = await app.openAs(6);
  await Promise.all([page.waitForResponse(`**${api.profile}`), openScreen(page, screen)]);
  await untilStill(page);
  await page.getByText(row, { exact: true }).click();
  await page.getByRole('alertdialog', { name: '请先绑定手机号' }).getByText('去绑定').click();
  await page.getByPlaceholder('新手机号').waitFor();
});

/** Opens the last step of closing a sample user's account, with a valid code and a reason. */
async function comeToClosing(userId: number) {
  const { db } = app.service;
  db.prepare('DELETE FROM walletEntries WHERE userId = ?').run(userId);
  const mobile = db.prepare('SELECT mobile FROM users WHERE id = ?').pluck().get(userId) as string;
  const page = await app.openAs(userId);
  await page.evaluate(({ url, data }) => post({ url, data }), { url: api.sendVerify, data: { mobile } });
  const sms = await until(() => app.messages.find((sent) => sent.mobile === mobile));
  await openScreen(page, 'userCancelAccountReason', { mobile, code: /\d{6}/.exec(sms.text)![0] });
  await page.getByPlaceholder('请输入注销原因').fill('试试');
  const close = async () => {
    await page.getByText('确定注销', { exact: true }).click();
    await page.getByText('确认', { exact: true }).click();
  };
  return { page, close };
}

test('a lost response to closing an account is still reported as closed, without another message', async () => {
  const { page, close } = await comeToClosing(14);
  const lose = async (route: Route) => void (await route.fetch(), await route.abort());
  await page.route(`**${api.users.cancelAccount}`, lose, { times: 1 });
  await close();
  await page.getByText('账号已注销', { exact: true }).waitFor();
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
});

test("an account isn't reported as closed when the request was lost and the session was ended on another device", async () => {
  const { page, close } = await comeToClosing(13);
  await page.route(`**${api.users.cancelAccount}`, (route) => route.abort(), { times: 1 });
  await close();
  await page.getByText('网络似乎不太给力～').waitFor();
  await untilStill(page);
  app.service.signOut(13);
  await close();
  await page.getByText('登录已失效，请重新登录').waitFor();
  expect(await page.getByText('账号已注销').count()).toBe(0);
});

test('a tap on the slider enlarges all text, also after a reload', async () => {
  const page = await app.openAs(4, 'userSettings');
  const row = page.getByText('意见反馈', { exact: true });
  const sizeOfRow = () => row.evaluate((text) => parseFloat(getComputedStyle(text).fontSize));
  const standard = await sizeOfRow();
  await page.getByText('字体大小', { exact: true }).click();
  await untilStill(page);
  const { width } = (await page.getByRole('slider').boundingBox())!;
  await page.getByRole('slider').click({ position: { x: width - 10, y: 20 } });
  await page.getByLabel('返回').last().click();
  expect(await sizeOfRow()).toBeGreaterThan(standard);

  await page.reload();
  await page.waitForFunction(() => User.isLogin);
  await openScreen(page, 'userSettings');
  expect(await sizeOfRow()).toBeGreaterThan(standard);
});

test('unfinished feedback is restored after a sign-in, a reload and going back', async () => {
  const page = await app.openAs(0, 'feedback');
  // If a server doesn't support the ids with which the app marks repeated requests (`sendId`), the app asks the user
  // whether to send again.
  await page.addLocatorHandler(page.getByText('再次发送', { exact: true }), (repeat) => repeat.click());
  const holds = (placeholder: string, text: string) =>
    page.waitForFunction(
      ([name, expected]) => document.querySelector<HTMLTextAreaElement>(`[placeholder="${name}"]`)?.value === expected,
      [placeholder, text],
    );
  const form = '请输入您的宝贵意见';
  await page.getByPlaceholder(form).fill('想要');
  const talk = new Promise<Route>((resolve) => void page.route(`**${api.getFeedbacks}`, resolve, { times: 1 }));
  await signIn(app, page, 5);
  const loading = await talk;
  expect(await page.getByPlaceholder(form).count()).toBe(1);
  await holds(form, '想要');
  await page.getByPlaceholder(form).fill('想要横排的字');
  await loading.continue();
  await page.route(`**${api.feedback}`, (route) => route.abort(), { times: 1 });
  await page.getByText('提交', { exact: true }).click();
  await page.getByText('网络似乎不太给力～').waitFor();
  await until(async () => (await storedTexts(page))['unsent-texts']?.includes('横排'));
  await page.reload();
  await page.waitForFunction(() => User.isLogin);
  await openScreen(page, 'feedback');
  await holds(form, '想要横排的字');
  await page.getByText('提交', { exact: true }).click();
  await page.getByRole('button', { name: '确定', exact: true }).click();

  const bar = '请输入意见反馈内容';
  await holds(bar, '');
  await page.getByPlaceholder(bar).fill('还有');
  await page.getByLabel('返回').last().click();
  await page.getByPlaceholder(bar).waitFor({ state: 'detached' });
  await openScreen(page, 'feedback');
  await holds(bar, '还有');
});

test('a pasted name that is too long is cut after a complete emoji', async () => {
  const page = await app.openAs(4, 'profile');
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.getByText('昵称', { exact: true }).click();
  const field = page.getByPlaceholder('请输入昵称');
  await field.fill('一二三四五六七八九十一二三四五尾');
  await untilStill(page);
  await page.evaluate(() => navigator.clipboard.writeText('月👨‍👩‍👧夜'));
  await field.evaluate((input: HTMLInputElement) => input.setSelectionRange(0, 0));
  await page.keyboard.press('ControlOrMeta+V');
  expect(await field.inputValue()).toBe('月一二三四五六七八九十一二三四五尾');
  await page.getByText('17/20').waitFor();
  await page.keyboard.type('初');
  expect(await field.inputValue()).toBe('月初一二三四五六七八九十一二三四五尾');
  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog', { name: '放弃修改吗？' }).waitFor();
});

test('changes that wait for a response when the user signs out are not made to the next user', async () => {
  const page = await app.openAs(9, 'profile');
  const next = signInAs(app, 10);
  const stored = async () => ({
    name: (await next.ask(api.profile)).user.username,
    gender: (await next.ask(api.commonData.socialContactInfo, { userId: 10 })).data.user_information_info.gender,
    isPublic: (await next.ask(api.userConfigs)).config.public,
  });
  const before = { name: '程一诺', gender: 'male', isPublic: true };
  expect(await stored()).toEqual(before);
  const hold = (endpoint: string) => holdAnswer(page, new URL(endpoint, app.address).pathname);
  const tap = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).click();
  const toggle = (name: string) => page.getByRole('switch', { name }).click();

  await tap('昵称');
  await page.getByPlaceholder('请输入昵称').fill('江枫渔火');
  const profile = await hold(api.profile);
  await tap('保存');
  await profile.isAsked;
  await page.getByLabel('返回').last().click();
  await tap('性别');
  await page.getByRole('radio', { name: '女' }).click();
  const configs = await hold(api.setUserConfigs);
  await openScreen(page, 'settingsNotification');
  await toggle('系统通知');
  await openScreen(page, 'lab');
  await toggle('我的主页的图片列表仅自己可见');

  await openScreen(page, 'userSettings');
  await tap('退出登录');
  await signIn(app, page, 10);
  profile.release();
  configs.release();
  // The changes of the next user are sent after those that are still waiting.
  await openScreen(page, 'settingsNotification');
  await Promise.all([page.waitForResponse(`**${api.setUserConfigs}`), toggle('系统通知')]);
  await openScreen(page, 'profile');
  await tap('性别');
  await Promise.all([page.waitForResponse(`**${api.commonData.tagSetting}`), toggle('展示性别标签')]);
  expect(await stored()).toEqual(before);
});

test.each([
  ['lab', '我的主页的图片列表仅自己可见'],
  ['settingsNotification', '系统通知'],
])('the screen %s shows the settings of another user who signs in while it is open', async (screen, label) => {
  const page = await app.openAs(11, screen);
  const control = page.getByRole('switch', { name: label });
  await untilStill(page);
  const before = await control.isChecked();
  await Promise.all([page.waitForResponse(`**${api.setUserConfigs}`), control.click()]);
  await until(async () => (await control.isChecked()) !== before);
  await signIn(app, page, 12);
  await until(async () => (await control.isChecked()) === before);
});
