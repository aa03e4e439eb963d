import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { chatVisitors } from '../server/features/chat/answers';
import { signInAs, until } from '../server/testCaller';
import { supplyAlbum } from './album';
import { type OpenApp, openApp, openScreen, signIn } from './openApp';
import { untilStill } from './untilStill';

/** The ids of two sample users who have no messages yet. */
const [writer, reader] = [4, 6];

let app: OpenApp;
let one: Page;
let other: Page;

const talkTo = (page: Page, userId: number) => openScreen(page, 'chat', { toUser: app.service.person(userId) });
const field = (page: Page) => page.getByPlaceholder('发送消息');

async function say(page: Page, text: string) {
  await field(page).fill(text);
  await untilStill(page);
  await page.getByText('发送', { exact: true }).click();
}

const talk = (page: Page) => page.getByRole('log');
const line = (page: Page, text: string) => talk(page).getByText(text, { exact: true });

/** Returns those of the given texts that are visible in the open chat, from top to bottom. */
async function said(page: Page, texts: string[]) {
  const all = await talk(page).innerText();
  return all.split('\n').filter((text) => texts.includes(text));
}

beforeAll(async () => {
  app = await openApp();
  // Unread notices about the users' works would be included in the number of unread messages.
  app.service.db.exec('UPDATE notices SET isRead = 1');
  [one, other] = [await app.openAs(writer), await app.openAs(reader)];
});
afterAll(() => app?.close());

test('a message reaches the other user as a banner, in the list and in the chat', async () => {
  await talkTo(one, reader);
  await say(one, '在吗？🌙');
  await other
    .getByRole('button', { name: `${app.service.person(writer)!.username} 在吗？🌙` })
    .waitFor({ timeout: 10_000 });
  await other.getByRole('tab', { name: '消息' }).getByLabel('1条未读').waitFor();

  await other.getByRole('tab', { name: '消息' }).click();
  await other.getByText('在吗？🌙').last().click();
  await line(other, '在吗？🌙').waitFor();
  await other.getByLabel('1条未读').waitFor({ state: 'detached' });

  const texts = ['在吗？🌙', '在的', '看月亮去', '好，七点'];
  await say(other, texts[1]);
  await line(one, texts[1]).waitFor({ timeout: 10_000 });
  await say(one, texts[2]);
  await say(one, texts[3]);
  await line(other, texts[3]).waitFor({ timeout: 10_000 });
  expect(await said(one, texts)).toEqual(texts);
  expect(await said(other, texts)).toEqual(texts);
});

test('a picture arrives', async () => {
  const moon = await sharp({ create: { width: 300, height: 200, channels: 3, background: '#f0d890' } })
    .jpeg()
    .toBuffer();
  await supplyAlbum(one.context(), [moon]);
  // The button that adds pictures appears at the position where "发送" was pressed, and the app ignores a second tap
  // there.
  await untilStill(one);
  await one.getByLabel('添加图片').click();
  await one.getByText('照片', { exact: true }).click();
  await one.getByRole('checkbox', { name: '选择照片0.jpg' }).click();
  await one.getByText('发送', { exact: true }).last().click();
  const picture = talk(other).getByRole('button', { name: '查看图片' });
  await picture.waitFor();
  expect(await picture.boundingBox()).toMatchObject({ height: 100 });
});

test('messages written offline arrive once and in order when the network is back', async () => {
  const texts = ['听得见吗', '还在路上', '到了'];
  await one.context().setOffline(true);
  for (const { socket } of chatVisitors(app.service).of(writer)) socket.terminate();
  await say(one, texts[0]);
  await one.getByText('消息发送失败，请检查网络').first().waitFor();
  await say(one, texts[1]);
  await one.context().setOffline(false);
  await line(other, texts[1]).waitFor();
  await one.getByText('消息发送失败，请检查网络').first().waitFor({ state: 'detached' });
  await say(one, texts[2]);
  await line(other, texts[2]).waitFor();
  expect(await said(other, texts)).toEqual(texts);

  await one.reload();
  await one.waitForFunction(() => User.isLogin && IMClient.connected);
  await talkTo(one, reader);
  await line(one, texts[2]).waitFor();
  expect(await said(one, texts)).toEqual(texts);
});

test('a like is counted on the tab until its list has been opened, and can be deleted by a swipe', async () => {
  const liked = app.service.db.prepare('SELECT id FROM works WHERE userId = ? AND isPublic = 1').get(reader) as {
    id: number;
  };
  await openScreen(other, 'IndexMessages');
  const { ask } = signInAs(app, writer);
  await ask(api.worksDigg, { works_id: liked.id, type: 'remove' });
  await ask(api.worksDigg, { works_id: liked.id, type: 'add' });
  const badge = other.getByRole('tab', { name: '消息' }).getByLabel('1条未读');
  await badge.waitFor();

  await other.getByRole('button', { name: '点赞' }).click();
  const noticesOf = (condition: string) =>
    (
      app.service.db.prepare(`SELECT COUNT(*) AS count FROM notices WHERE userId = ? AND ${condition}`).get(reader) as {
        count: number;
      }
    ).count;
  await until(() => noticesOf('isRead = 0') === 0);
  const all = noticesOf('1');
  const { x, y } = (await other.getByText('为你点赞～').first().boundingBox())!;
  await other.mouse.move(x + 150, y);
  await other.mouse.down();
  await other.mouse.move(x, y, { steps: 10 });
  await other.mouse.up();
  await other.getByRole('button', { name: '删除' }).first().click();
  await until(() => noticesOf('1') === all - 1);
  await other.getByLabel('返回').last().click();
  await other.getByRole('tab', { name: '消息' }).waitFor();
  await badge.waitFor({ state: 'detached' });
});

test('messages of a blocked user are no longer counted as unread', async () => {
  const badge = other.getByRole('tab', { name: '消息' }).getByLabel('1条未读');
  await say(one, '买东西吗');
  await badge.waitFor();
  await openScreen(other, 'userIndex', { _user: app.service.person(writer) });
  await other.getByRole('button', { name: '更多', exact: true }).click();
  for (const step of ['屏蔽', '屏蔽', '关闭']) await other.getByText(step, { exact: true }).last().click();
  await other.getByLabel('返回').last().click();
  await other.getByText('还没有对话').waitFor();
  expect(await badge.count()).toBe(0);
});

test('the next user who signs in sees nothing of a chat', async () => {
  await signIn(app, other, 9);
  await until(() => chatVisitors(app.service).of(reader).length === 0);
  await talkTo(other, reader);
  await field(other).waitFor();
  expect(await other.getByRole('log').getByText('听得见吗').count()).toBe(0);
});

test('a chat remains when the other user has closed the account', async () => {
  app.service.db.prepare('DELETE FROM users WHERE id = ?').run(reader);
  await one.reload();
  await openScreen(one, 'IndexMessages');
  await one.getByText('对方已注销账号').waitFor();
  await one.getByText('买东西吗').filter({ visible: true }).click();
  await line(one, '到了').waitFor();
  await field(one).waitFor({ state: 'detached' });
});
