import { sql } from '../server/database';
import { type OpenApp, openApp } from './openApp';
import { tapTwice } from './tapTwice';
import { untilStill } from './untilStill';

/** Ids of sample people: the reader doesn't follow the author. */
const [reader, author] = [1, 2];

let app: OpenApp;

beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

test('somebody in a hurry follows a person, and neither leaves them again nor writes to them', async () => {
  const page = await app.openAs(reader, 'userIndex', { _user: app.service.person(author) });
  await untilStill(page);
  await tapTwice(page.getByText('关注', { exact: true }).last());
  await page.getByText('已关注', { exact: true }).waitFor();
  await untilStill(page);
  expect(await page.getByText('已关注', { exact: true }).isVisible()).toBe(true);
});

test('somebody in a hurry takes money out once', async () => {
  const { db } = app.service;
  sql(db, `INSERT INTO walletEntries (userId, cents, kind, createdAt) VALUES (?, 10000, 'tip', 0)`).run(reader);
  const page = await app.openAs(reader, 'walletWithdraw', { balance: 100 });
  await untilStill(page);
  await page.getByLabel('提现金额').fill('20');
  await page.getByLabel('支付宝账号').fill('a@b.example');
  await tapTwice(page.getByRole('button', { name: '申请提现' }));
  await page.getByText('申请提交成功').waitFor();
  const entries = sql(db, `SELECT 1 FROM walletEntries WHERE userId = ? AND account = 'a@b.example'`).all(reader);
  expect(entries).toHaveLength(1);
});
