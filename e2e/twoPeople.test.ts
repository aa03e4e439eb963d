import type { Page } from 'playwright-core';

import type { User as UserModel } from '@/models/User';
import type { Works } from '@/models/Works';

import { api } from '../server/endpoints';
import { chatVisitors } from '../server/features/chat/answers';
import { pushVisitors } from '../server/features/push';
import { askAs, signInAs, until } from '../server/testCaller';
import { type OpenApp, openApp, signIn } from './openApp';
import { storedTexts } from './stored';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. */
const [writer, reader, next, author] = [2, 3, 4, 5];

let app: OpenApp;

beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

const send = (page: Page, chatId: string, text: string) =>
  page.evaluate(
    async ([to, words]) => void (await (await IMClient.createConversation(to)).sendMessage(words)),
    [chatId, text],
  );

/**
 * Returns those of the given texts that the app has stored in this browser. The cached home feed is excluded, because
 * it contains public texts.
 */
async function findStored(page: Page, texts: string[]) {
  const entries = Object.entries(await storedTexts(page));
  const own = JSON.stringify(entries.filter(([key]) => !key.startsWith('settings-kept-feed-discover-')));
  return texts.filter((text) => own.includes(text));
}

/** Returns what is cached about an author: whether the user follows the author and likes the author's newest work. */
const readMarks = (page: Page, authorId: number) =>
  page.evaluate(async (user_id) => {
    const [newest] = (await User.home({ page: 1, user_id })).works;
    const cached = (newest.constructor as typeof Works).getWorksItem(newest.id);
    return { isDigg: cached?.isDigg, isFollowed: (User.constructor as typeof UserModel).getFollowUser(user_id) };
  }, authorId);

/**
 * Waits until a tab has noticed which user is signed in. The tab checks this when it becomes visible, which is repeated
 * here because the other tab may not have stored the new user yet.
 */
const showsSoon = (tab: Page, wanted: number | null) =>
  tab.waitForFunction(
    (id) => {
      EventEmitter.emit('on-app-state', 'active');
      return id ? User.user_id === id && IMClient.connected : !User.isLogin;
    },
    wanted,
    { polling: 200 },
  );

test('a message reaches the other user, and signing out removes all data of the user', async () => {
  const [one, other] = [await app.openAs(writer), await app.openAs(0)];
  const { token, chatId, username, mobile } = await signIn(app, other, reader);
  const left = { token, chatId, username, mobile };

  await send(one, left.chatId, '今晚的月亮真好');
  await other.getByRole('button', { name: `${app.service.person(writer)!.username} 今晚的月亮真好` }).waitFor();

  await other.evaluate(async (user_id) => {
    const [newest] = (await User.home({ page: 1, user_id })).works;
    await newest.doLike('add');
    await (newest.constructor as typeof Works).getWorks(newest.id);
    (User.constructor as typeof UserModel).setFollowUsers({ user_id }, true);
  }, author);
  expect(await readMarks(other, author)).toEqual({ isDigg: true, isFollowed: true });
  expect(await findStored(other, Object.values(left))).toEqual(Object.values(left));

  await other.evaluate(() => User.logout());
  await until(() => [chatVisitors, pushVisitors].every((visitors) => visitors(app.service).of(reader).length === 0));
  await until(async () => (await findStored(other, Object.values(left))).length === 0);

  app.service.db.exec(`DELETE FROM worksLikes WHERE userId = ${next}; DELETE FROM follows WHERE userId = ${next}`);
  const { username: name } = await signIn(app, other, next);
  const { isDigg = false, isFollowed = false } = await readMarks(other, author);
  expect({ isDigg, isFollowed }).toEqual({ isDigg: false, isFollowed: false });
  await send(one, left.chatId, '你还在吗');
  await send(one, app.service.person(next)!.chatId, '你好');
  await other
    .getByRole('button', { name: `${app.service.person(writer)!.username} 你好` })
    .first()
    .waitFor();
  expect(await other.getByText('你还在吗').count()).toBe(0);

  await other.reload();
  await other.waitForFunction((shown) => User.isLogin && User.username === shown, name);
});

test('a session that was ended on another device ends here, too, with an alert', async () => {
  const page = await app.openAs(writer);
  // A request that was rejected for another reason shortly before must not delay the alert.
  await page.evaluate(() => User.home({ page: 1, user_id: 999_999 }).catch(() => undefined));
  app.service.signOut(writer);
  await page.getByText('登录已失效，请重新登录').waitFor();
  expect(await page.evaluate(() => User.isLogin)).toBe(false);
});

test('unsent text of an ended session is kept for its author and hidden from other users', async () => {
  const page = await app.openAs(writer, 'chat', { toUser: app.service.person(reader) });
  const field = page.getByPlaceholder('发送消息');
  await field.waitFor();
  await untilStill(page);
  // Simulates a background tab that the browser has suspended. It doesn't notice anything until the user returns to it.
  const tab = await page.context().newPage();
  await tab.goto('/');
  await tab.waitForFunction(() => User.isLogin);
  await tab.evaluate(() => void (User.getUserInfo = () => new Promise(() => undefined)));
  await page.context().setOffline(true);
  await field.fill('只说给你听');
  await untilStill(page);
  await page.getByText('发送', { exact: true }).click();
  await page.getByText('消息发送失败，请检查网络').waitFor();
  await field.fill('才写了一半');
  app.service.signOut(writer);
  await page.context().setOffline(false);
  await page.getByText('登录已失效，请重新登录').waitFor();
  await page.getByRole('button', { name: '确定' }).click();
  await page.getByText('登录后继续对话').waitFor();
  await showsSoon(tab, null);
  await untilStill(tab);
  const unsent = ['只说给你听', '才写了一半'];
  expect(await findStored(page, unsent)).toEqual(unsent);
  await tab.close();

  await signIn(app, page, next);
  await field.waitFor();
  await untilStill(page);
  expect(await page.getByText('只说给你听').count()).toBe(0);
  expect(await field.inputValue()).toBe('');
  await page.evaluate(() => User.logout());

  await signIn(app, page, writer);
  await page.getByText('只说给你听').waitFor();
  await until(async () => (await field.inputValue()) === '才写了一半');
});

test('unfinished text on an open screen is visible only to its author', async () => {
  const page = await app.openAs(writer, 'moodWallPublish');
  const field = page.getByRole('textbox');
  await field.fill('谁也不说');
  const holds = (text: string) => until(async () => (await field.inputValue()) === text);
  app.service.signOut(writer);
  await page.getByText('登录已失效，请重新登录').waitFor();
  await page.getByRole('button', { name: '确定' }).click();
  await signIn(app, page, next);
  await holds('');
  await signIn(app, page, writer);
  await holds('谁也不说');
});

test('a new password keeps the session, the chat and the live notifications in this browser', async () => {
  const page = await app.openAs(1, 'changePassword');
  const tab = await page.context().newPage();
  await tab.goto('/');
  const visitors = () => [chatVisitors, pushVisitors].flatMap((all) => all(app.service).of(1));
  await until(() => visitors().length === 4);
  const before = visitors();
  // On a slow connection, both tabs are rejected with the old token and retry before they receive the new one.
  async function tryTwice(each: Page) {
    for (let tries = 0; tries < 2; tries++) await each.waitForResponse(`**${api.chatTicket}`);
  }
  await page.route(`**${api.changePassword}`, async (route) => {
    const refusals = [page, tab].map(tryTwice);
    const response = await route.fetch();
    await Promise.all(refusals);
    await route.fulfill({ response });
  });

  await page.getByPlaceholder('请输入旧密码').fill(app.service.settings.testPassword);
  await page.getByPlaceholder('请输入新密码').fill('quite new');
  await page.getByPlaceholder('请确认新密码').fill('quite new');
  await page.getByRole('button', { name: '保存', exact: true }).click();
  await page.getByText('密码更改成功').waitFor();
  await until(() => visitors().filter((visitor) => !before.includes(visitor)).length === 4);

  await page.reload();
  await page.waitForFunction(() => User.isLogin && IMClient.connected);
  const mobile = app.service.db.prepare('SELECT mobile FROM users WHERE id = 1').pluck().get();
  await askAs(app)(api.login, { mobile, password: 'quite new' });
});

test('a sign-in and a sign-out are stored even if the page is reloaded or closed right afterwards', async () => {
  const page = await app.openAs(0);
  const { user } = await signInAs(app, reader).ask(api.getUserInfo);
  const isSignedIn = (tab: Page) =>
    tab.evaluate(() =>
      User.checkLogin().then(
        () => true,
        () => false,
      ),
    );
  const signInAndReload = () =>
    Promise.all([
      page.waitForEvent('load'),
      page.evaluate((record) => {
        User.saveToken(record, 'login');
        location.reload();
      }, user),
    ]);
  await signInAndReload();
  expect(await isSignedIn(page)).toBe(true);

  // The service doesn't learn of the sign-out, so the token stays valid.
  await page.context().route(`**${api.logout}`, (route) => route.abort());
  const tab = await page.context().newPage();
  await tab.goto('/');
  await tab.waitForFunction(() => User.isLogin);
  await page.goto('about:blank');
  await tab.evaluate(() => User.logout());
  await tab.close();
  await page.goto('/');
  expect(await isSignedIn(page)).toBe(false);
});

test('a second tab notices when another user signs in or out', async () => {
  const page = await app.openAs(writer);
  const tab = await page.context().newPage();
  await tab.goto('/');
  await tab.waitForFunction((id) => User.isLogin && User.user_id === id, writer);
  await signIn(app, page, reader);
  await showsSoon(tab, reader);
  await tab.getByRole('tab', { name: '我的' }).click();
  await tab.getByText('编辑资料').waitFor();
  await page.evaluate(() => User.logout());
  await showsSoon(tab, null);
  await tab.getByText('登录后就能看到自己的主页').waitFor();
});
