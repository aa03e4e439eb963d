/*
 * Follows money from a payment to an author's wallet and out again, comparing what the screens
 * show with the entries in the server's database. The tests share one app and its data, and tips
 * and withdrawals change the same wallets, so most amounts are compared with a balance read at the
 * start of a test. Payments are completed, cancelled or left pending in the cashier's iframe.
 * Amounts are yuan on the screens and cents in the database.
 */
import type { Page } from 'playwright-core';

import { sql } from '../server/database';
import { api } from '../server/endpoints';
import { until } from '../server/testCaller';
import { holdAnswer } from './holdAnswer';
import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

/** The ids of the sample users in this test. */
const [author, giver] = [1, 5];

let app: OpenApp;
let worksId = 0;

beforeAll(async () => {
  app = await openApp({ isPlain: true });
  // The author's newest work that is public and accepts tips. The tests can't run without one.
  worksId = sql<{ id: number }>(
    app.service.db,
    'SELECT id FROM works WHERE userId = ? AND isPublic = 1 AND allowTip = 1 ORDER BY id DESC LIMIT 1',
  ).get(author)!.id;
});
afterAll(() => app?.close());

const text = (page: Page, words: string | RegExp) => page.getByText(words, { exact: true });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const cashier = (page: Page) => page.frameLocator('iframe[title=收银台]');
/**
 * The balance isn't stored but is the sum of all entries. It is a number only if the author has at
 * least one entry, because SUM over no rows gives NULL.
 */
const balance = () =>
  sql<{ cents: number }>(app.service.db, 'SELECT SUM(cents) AS cents FROM walletEntries WHERE userId = ?').get(author)!
    .cents;

test('a user tips an author, who sees the amount immediately and withdraws it', async () => {
  const authors = await app.openAs(author, 'walletIndex');
  const before = balance();
  await text(authors, `¥ ${(before / 100).toFixed(2)}`).waitFor();

  const readers = await app.openAs(giver, 'worksDetail', { worksId });
  await button(readers, '打赏作者').click();
  await text(readers, '¥ 18').click();
  await button(readers, '支付').click();
  await cashier(readers).getByText('支付成功', { exact: true }).click();
  await text(readers, '打赏成功').waitFor();

  // The author's page has been open since before the tip and isn't reloaded. With 1234 cents
  // before, it must change from `¥ 12.34` to `¥ 30.34`.
  await text(authors, `¥ ${(before / 100 + 18).toFixed(2)}`).waitFor();
  // The result closes, and the screen of the work is visible again.
  await text(readers, '打赏成功').waitFor({ state: 'detached' });
  await button(readers, '打赏作者').waitFor();

  await button(authors, '提现').click();
  await untilStill(authors);
  await authors.getByLabel('支付宝账号').fill('a@b.example');
  // No amount is filled in, and the balance of 0 below shows that the form then withdraws
  // everything.
  await button(authors, '申请提现').click();
  await text(authors, '申请提交成功').waitFor();
  await authors.getByLabel('返回').last().click();
  await text(authors, '¥ 0.00').waitFor();
  expect(balance()).toBe(0);
});

test("money isn't withdrawn twice if the user leaves the form before the response and fills it in again", async () => {
  const { db } = app.service;
  const receiver = 8;
  // 100 yuan is enough for two withdrawals of 20, so a lack of money can't be what prevents the
  // second one.
  sql(db, "INSERT INTO walletEntries (userId, cents, kind, createdAt) VALUES (?, 10000, 'tip', 0)").run(receiver);
  const page = await app.openAs(receiver, 'walletIndex');
  async function fillIn() {
    await button(page, '提现').click();
    await untilStill(page);
    await page.getByLabel('提现金额').fill('20');
    await page.getByLabel('支付宝账号').fill('a@b.example');
  }
  await text(page, /^¥ \d/).waitFor();
  const answer = await holdAnswer(page, api.users.walletWithdraw);
  await fillIn();
  await button(page, '申请提现').click();
  // The user must leave after the request has been sent and before its response, which is held
  // until the form has been filled in again.
  await answer.isAsked;
  await page.getByLabel('返回').last().click();
  await untilStill(page);
  await fillIn();
  answer.release();
  await text(page, '申请提交成功').waitFor();
  // The first withdrawal has been reported by now. Submitting the same details again has to lead
  // to a question, not to another entry.
  await button(page, '申请提现').click();
  await page.getByText('刚才的提现已经申请成功').waitFor();
  const withdrawn = sql(db, "SELECT 1 FROM walletEntries WHERE userId = ? AND kind = 'withdrawal'").all(receiver);
  expect(withdrawn).toHaveLength(1);
});

test('a payment completed just before a reload is reported, and not repeated', async () => {
  const readers = await app.openAs(giver, 'tipOrder', { amount: 8, user: { user_id: author }, works: { id: worksId } });
  const before = balance();
  await button(readers, '支付').click();
  // The payment has been completed, but the page is reloaded before the app is notified.
  await cashier(readers).getByText('支付成功', { exact: true }).waitFor();
  const { sign } = sql<{ sign: string }>(app.service.db, 'SELECT sign FROM orders ORDER BY id DESC LIMIT 1').get()!;
  // Completes the newest order directly on the server, so the cashier's iframe has nothing to tell
  // the app. After the reload the app has to find out by itself.
  await readers.request.post(`/cashier/${sign}/paid`);
  await readers.reload();
  await text(readers, '打赏成功').waitFor();
  await text(readers, '确定').click();
  // The result has been confirmed, so a second reload must show the home screen and not report the
  // payment again.
  await readers.reload();
  await readers.getByRole('tab', { name: '首页', selected: true }).waitFor();
  // The tip of 8 yuan arrives exactly once, as 800 cents.
  expect(balance()).toBe(before + 800);
});

test('a pending payment is shown as such and not repeated, and its completion is reported on any screen', async () => {
  const readers = await app.openAs(giver, 'tipOrder', { amount: 8, user: { user_id: author }, works: { id: worksId } });
  const before = balance();
  await button(readers, '支付').click();
  await cashier(readers).getByText('取消支付', { exact: true }).click();
  await text(readers, '支付已取消').waitFor();
  await untilStill(readers);

  // The order for the first attempt was cancelled, so a new payment may start. This one stays
  // pending, and the next click on the button must bring a warning before any further payment.
  await button(readers, '支付').click();
  await cashier(readers).getByText('处理中').click();
  await text(readers, '支付结果确认中').waitFor();
  await button(readers, '关闭').click();
  await button(readers, '支付').click();
  await text(readers, '上次的支付还没有结果').waitFor();
  await text(readers, '先不支付').click();
  // Leaves the order screen, so that the completion has to be reported somewhere else.
  await readers.getByLabel('返回').last().click();
  await text(readers, '您之前打赏的8元已经送到作者手里。').waitFor();
  // Of the attempts above, only the pending one has added money.
  expect(balance()).toBe(before + 800);
});

test("closing an account shows the wallet's balance on the first screen and again before the last step", async () => {
  const { db, now } = app.service;
  const [rich, poor] = [11, 12];
  // Adds whatever entry brings the wallet to the wanted balance: with 200 cents in it and 8850
  // wanted, it adds 8650. The query returns one row even for a user without entries, and `ifnull`
  // then counts the sum as 0. The user's id is needed twice, as the first and the last parameter.
  const fill =
    'INSERT INTO walletEntries (userId, cents, kind, createdAt) SELECT ?, ? - ifnull(SUM(cents), 0), ?, ? FROM walletEntries WHERE userId = ?';
  sql(db, fill).run(rich, 8850, 'tip', now(), rich);
  sql(db, fill).run(poor, 650, 'tip', now(), poor);
  const closes = async (userId: number) => {
    const { mobile } = sql<{ mobile: string }>(db, 'SELECT mobile FROM users WHERE id = ?').get(userId)!;
    const page = await app.openAs(userId, 'userCancelAccountMobile', { mobile });
    return { page, mobile };
  };

  const { page: richPage } = await closes(rich);
  // 88.50 yuan is above the minimum of 10, so the notice leads to the withdrawal form. The other
  // user has 6.50 and can only be told that the money will be lost.
  await text(richPage, '钱包里还有 ¥ 88.50').click();
  await button(richPage, '提现').waitFor();

  const { page, mobile } = await closes(poor);
  await text(page, '不满10元不能提现，注销后无法找回').waitFor();
  await page.getByPlaceholder('手机号').fill(mobile);
  await button(page, '下一步').click();
  // Looks for the user's own number, because the list can also hold messages to others.
  const message = await until(() => app.messages.find((sent) => sent.mobile === mobile));
  await page.getByPlaceholder('输入验证码').fill(/\d{6}/.exec(message.text)![0]);
  // The app ignores a second screen that is opened within 300 ms.
  await untilStill(page);
  // The wallet is read again when the last screen opens. Listening starts before the click so that
  // the response can't be missed.
  await Promise.all([page.waitForResponse(`**${api.users.walletInfo}`), button(page, '下一步').click()]);
  await page.getByPlaceholder('请输入注销原因').fill('试试');
  await untilStill(page);
  await button(page, '确定注销').click();
  await page.getByText('钱包里的6.50元也无法找回').waitFor();
  await text(page, '确认').click();
  await text(page, '账号已注销').waitFor();
});

test('a donor sees a thank-you message and the other donors, and can hide the badge', async () => {
  const donors = await app.openAs(giver, 'donateOrder', { amount: 12.5 });
  await donors.getByText('微信支付').click();
  await button(donors, '支付').click();
  await cashier(donors).getByText('支付成功').click();
  await text(donors, '谢谢').waitFor();
  await button(donors, '查看捐赠名单').click();
  await text(donors, '捐赠 12.5 元').waitFor();

  // A second page for the same user, opened after the donation, since the badge belongs to donors.
  const settings = await app.openAs(giver, 'userSettings');
  await text(settings, '捐赠人标识').click();
  await settings.getByRole('radio', { name: '不显示' }).click();
  // The row's accessible name includes the current choice, so this waits until the setting has
  // changed.
  await button(settings, '捐赠人标识 不显示').waitFor();
});
