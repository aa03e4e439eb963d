import type { Page } from 'playwright-core';

import { sql } from '../server/database';
import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

/** Ids of sample people. */
const [author, giver] = [1, 5];

let app: OpenApp;
let worksId = 0;

beforeAll(async () => {
  app = await openApp();
  worksId = sql<{ id: number }>(
    app.service.db,
    'SELECT id FROM works WHERE userId = ? AND isPublic = 1 AND allowTip = 1 ORDER BY id DESC LIMIT 1',
  ).get(author)!.id;
});
afterAll(() => app?.close());

const text = (page: Page, words: string | RegExp) => page.getByText(words, { exact: true });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const cashier = (page: Page) => page.frameLocator('iframe[title=收银台]');
const balance = () =>
  sql<{ cents: number }>(app.service.db, 'SELECT SUM(cents) AS cents FROM walletEntries WHERE userId = ?').get(author)!
    .cents;

test('a reader tips an author, who finds the amount at once and takes it out', async () => {
  const authors = await app.openAs(author, 'walletIndex');
  const before = balance();
  await text(authors, `¥ ${(before / 100).toFixed(2)}`).waitFor();

  const readers = await app.openAs(giver, 'worksDetail', { worksId });
  await button(readers, '打赏作者').click();
  await text(readers, '¥ 18').click();
  await button(readers, '支付').click();
  await cashier(readers).getByText('支付成功', { exact: true }).click();
  await text(readers, '打赏成功').waitFor();

  await text(authors, `¥ ${(before / 100 + 18).toFixed(2)}`).waitFor();
  // Back at the work.
  await text(readers, '打赏成功').waitFor({ state: 'detached' });
  await button(readers, '打赏作者').waitFor();

  await button(authors, '提现').click();
  await untilStill(authors);
  await authors.getByLabel('支付宝账号').fill('a@b.example');
  await button(authors, '申请提现').click();
  await text(authors, '申请提交成功').waitFor();
  await authors.getByLabel('返回').last().click();
  await text(authors, '¥ 0.00').waitFor();
  expect(balance()).toBe(0);
});

test('what was paid just before the page was loaded again is told of, and not paid twice', async () => {
  const readers = await app.openAs(giver, 'tipOrder', { amount: 8, user: { user_id: author }, works: { id: worksId } });
  const before = balance();
  await button(readers, '支付').click();
  // The money has come, but the app has heard nothing.
  await cashier(readers).getByText('支付成功', { exact: true }).waitFor();
  const { sign } = sql<{ sign: string }>(app.service.db, 'SELECT sign FROM orders ORDER BY id DESC LIMIT 1').get()!;
  await readers.request.post(`/cashier/${sign}/paid`);
  await readers.reload();
  await text(readers, '打赏成功').waitFor();
  await text(readers, '确定').click();
  await readers.reload();
  await readers.getByRole('tab', { name: '首页', selected: true }).waitFor();
  expect(balance()).toBe(before + 800);
});

test('a payment that isn’t clear says so, is left by the close mark, and is looked after before another is made', async () => {
  const readers = await app.openAs(giver, 'tipOrder', { amount: 8, user: { user_id: author }, works: { id: worksId } });
  const countOrders = () => sql<{ count: number }>(app.service.db, 'SELECT COUNT(*) AS count FROM orders').get()!.count;
  await button(readers, '支付').click();
  await cashier(readers).getByText('取消支付', { exact: true }).click();
  await text(readers, '支付已取消').waitFor();

  await button(readers, '支付').click();
  await cashier(readers).getByText('结果未知').click();
  await text(readers, '支付结果确认中').waitFor();
  const orders = countOrders();
  await button(readers, '关闭').click();
  await button(readers, '支付').click();
  await text(readers, '支付结果确认中').waitFor();
  expect(countOrders()).toBe(orders);
});

test('a donor is thanked, reads who else has given, and may hide the badge', async () => {
  const donors = await app.openAs(giver, 'donateOrder', { amount: 12.5 });
  await donors.getByText('微信支付').click();
  await button(donors, '支付').click();
  await cashier(donors).getByText('支付成功').click();
  await text(donors, '谢谢').waitFor();
  await button(donors, '查看捐赠名单').click();
  await text(donors, '捐赠 12.5 元').waitFor();

  const settings = await app.openAs(giver, 'userSettings');
  await text(settings, '捐赠人标识').click();
  await settings.getByRole('radio', { name: '不显示' }).click();
  await button(settings, '捐赠人标识 不显示').waitFor();
});
