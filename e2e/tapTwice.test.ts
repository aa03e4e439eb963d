/*
 * Checks that the second of two quick taps doesn't trigger whatever has appeared under the finger
 * after the first. The tests for following and withdrawing use `tapTwice`, and the one for
 * payments also holds a touch down by hand while the payment page closes.
 */
import type { Route } from 'playwright-core';

import { sql } from '../server/database';
import { touch } from './drag';
import { type OpenApp, openApp } from './openApp';
import { tapTwice } from './tapTwice';
import { untilStill } from './untilStill';

/** The ids of two sample users. The reader doesn't follow the author. */
const [reader, author] = [1, 2];

let app: OpenApp;

beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

test('a quick second tap after following a user neither unfollows them nor opens a chat', async () => {
  const page = await app.openAs(reader, 'userIndex', { _user: app.service.person(author) });
  await untilStill(page);
  await tapTwice(page.getByText('关注', { exact: true }).last());
  await page.getByText('已关注', { exact: true }).waitFor();
  await untilStill(page);
  // The label is checked again after the screen has settled, because the second tap could take
  // effect later than the first.
  expect(await page.getByText('已关注', { exact: true }).isVisible()).toBe(true);
});

test("a quick second tap doesn't withdraw money twice", async () => {
  const { db } = app.service;
  // The 10000 cents are the balance of 100 that the screen receives below.
  sql(db, `INSERT INTO walletEntries (userId, cents, kind, createdAt) VALUES (?, 10000, 'tip', 0)`).run(reader);
  const page = await app.openAs(reader, 'walletWithdraw', { balance: 100 });
  await untilStill(page);
  await page.getByLabel('提现金额').fill('20');
  await page.getByLabel('支付宝账号').fill('a@b.example');
  await tapTwice(page.getByRole('button', { name: '申请提现' }));
  await page.getByText('申请提交成功').waitFor();
  // The account sets withdrawals apart from the tip inserted above, which has none.
  const entries = sql(db, `SELECT 1 FROM walletEntries WHERE userId = ? AND account = 'a@b.example'`).all(reader);
  expect(entries).toHaveLength(1);
});

test("a quick second tap after cancelling a payment doesn't start another one, and the app still reacts to taps", async () => {
  const page = await app.openAs(reader, 'donateOrder', { amount: 8 });
  // With this window height, the button that pays is directly below the button that cancels.
  await page.setViewportSize({ width: 390, height: 750 });
  const pay = page.getByRole('button', { name: '支付', exact: true });
  const cashier = page.locator('dialog[open] iframe[title=收银台]');
  const [x, y] = [300, 728];
  await pay.click();
  await cashier.contentFrame().getByText('取消支付', { exact: true }).waitFor();
  await untilStill(page);
  await tapTwice(cashier, { x, y });
  await page.getByText('支付已取消').waitFor();

  // The payment page closes while the second tap is still in progress.
  await pay.click();
  const press = () => touch(page, [[x, y]], [[x, y]]);
  // Does nothing until `holdOn` replaces it with the function that ends the touch.
  let lift = async (): Promise<unknown> => undefined;
  // The finger goes down while the request for cancelling is held back, so the touch begins on the
  // payment page and ends after it has closed.
  const holdOn = async (route: Route) => {
    lift = await press();
    await route.continue();
  };
  await page.route('**/cashier/*/cancelled', holdOn, { times: 1 });
  await cashier.contentFrame().getByText('取消支付', { exact: true }).click();
  await cashier.waitFor({ state: 'hidden' });
  await lift();
  await untilStill(page);
  // A complete new tap at the same place must open the payment page again, which shows that taps
  // aren't ignored for good.
  lift = await press();
  await lift();
  await cashier.waitFor();
});
