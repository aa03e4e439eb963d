import type { Feature } from '../../contracts';
import { atOnce, sql } from '../../database';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { publishAs, signInAs, startFresh, type TestPerson, until } from '../../testCaller';
import { readCents } from './money';
import { settle } from './orders';

// Only add the sample people and payments. The sample works take long.
jest.mock('..', () => {
  const { features } = jest.requireActual('..');
  const kept = ['accounts', 'users', 'payments'];
  return {
    features: features.map((feature: Feature) => (kept.includes(feature.name) ? feature : { ...feature, samples: [] })),
  };
});

const { users } = api;

let running: RunningService;
let [author, giver, other]: TestPerson[] = [];
let worksId = 0;
let clock = 0;
const codes: string[] = [];
beforeAll(async () => {
  clock = Math.floor(Date.now() / 1000);
  running = await startFresh({ now: () => clock, sendSms: (_mobile, text) => codes.push(/\d{6}/.exec(text)![0]) });
  [author, giver, other] = [3, 4, 5].map((userId) => signInAs(running, userId));
  worksId = publishAs(running, author, { title: '听雨' });
});
afterAll(() => running.close());

const orderTip = (amount: unknown, by = giver, consent = {}) =>
  by.ask(users.tipOrder, { paymethod: 'alipay', amount, toUserId: author.user_id, worksId, ...consent });
const signOf = ({ payment }: any) => new URLSearchParams(payment).get('sign') ?? payment.sign;
const choose = async (order: object, choice: string) =>
  (await fetch(`${running.address}/cashier/${signOf(order)}/${choice}`, { method: 'POST' })).json();
const resultOf = ({ order_id, trade_no }: any, by = giver) => by.ask(users.tipResult, { order_id, trade_no });
const balance = async (person = author) => (await person.ask(users.walletInfo)).balance;

test.each([
  [8, 800],
  ['12.5', 1250],
  [0.07, 7],
  [1.15, 115],
  ['007.10', 710],
  ['1e3', 0],
  [-5, 0],
  ['8.001', 0],
  [NaN, 0],
  ['', 0],
  [[8], 0],
])('%p yuan are %p cents', (yuan, cents) => expect(readCents(yuan)).toBe(cents));

test('a tip is booked once, and the author is notified immediately', async () => {
  const notify = jest.spyOn(running.service, 'notify');
  const order = await orderTip(12.5);
  await expect(resultOf(order)).rejects.toMatchObject({ isClosed: false });
  const before = await balance();

  const answers = await Promise.all([choose(order, 'paid'), choose(order, 'paid')]);
  // A user who taps again because the response was lost must not see that the payment was cancelled.
  answers.push(await choose(order, 'cancelled'));
  expect(answers.map(({ tells }) => tells).sort()).toEqual(['paid', 'pending', 'pending']);
  expect(await balance()).toBe(before + 12.5);
  expect((await resultOf(order)).order).toMatchObject({ amount: 12.5 });
  expect(notify).toHaveBeenCalledTimes(1);
  expect(notify).toHaveBeenCalledWith(
    author.user_id,
    expect.objectContaining({ eventType: 'works-tip', from: giver.user_id }),
  );
  expect((await author.ask(api.messages.list, { type: 'system' })).messages[0]).toMatchObject({
    relate_type: 'event-html',
    subject: '收到一笔打赏',
  });
  expect((await author.ask(users.walletLog)).logs[0]).toMatchObject({ amount: 12.5 });
  expect((await other.ask(api.works.tipUsers, { works_id: worksId })).tipUsers).toMatchObject([
    { user_id: giver.user_id },
  ]);

  // Only the payer can see the outcome.
  await expect(resultOf(order, other)).rejects.toMatchObject({ isClosed: true });
});

test('an order has the outcome that was chosen on the payment page', async () => {
  const before = await balance();
  const givers = [giver, other, 6, 7].map((by) => (typeof by === 'number' ? signInAs(running, by) : by));
  const [late, unknown, cancelled, forgotten] = await Promise.all(givers.map((by) => orderTip(8, by)));
  expect([await choose(late, 'late'), await choose(unknown, 'unknown'), await choose(cancelled, 'cancelled')]).toEqual([
    { tells: 'pending' },
    { tells: 'pending' },
    { tells: 'cancelled' },
  ]);
  await expect(resultOf(late)).rejects.toMatchObject({ isClosed: false });
  await expect(resultOf(unknown, other)).rejects.toMatchObject({ isClosed: false });
  await expect(resultOf(cancelled, givers[2])).rejects.toMatchObject({ isClosed: true });
  expect(await balance()).toBe(before);

  clock += 1000;
  await until(async () => (await balance()) === before + 8);
  await expect(resultOf(forgotten, givers[3])).rejects.toMatchObject({ isClosed: true });
  expect(await choose(forgotten, 'paid')).toEqual({});
  expect(await balance()).toBe(before + 8);
});

test('a second payment for the same purpose must be confirmed', async () => {
  const otherWorks = publishAs(running, author);
  const tipOther = { paymethod: 'alipay', amount: 1, toUserId: author.user_id, worksId: otherWorks };
  // The payment page of the first order is still open in another tab.
  const [abandoned, forOther, late] = [
    await orderTip(8),
    await giver.ask(users.tipOrder, tipOther),
    await orderTip(18),
  ];
  expect(await choose(abandoned, 'paid')).toEqual({});
  expect(await choose(forOther, 'paid')).toEqual({ tells: 'paid' });
  expect(await choose(late, 'late')).toEqual({ tells: 'pending' });
  await expect(orderTip(8)).rejects.toThrow('您之前支付的18元还在确认中');
  expect(await choose(await orderTip(8, giver, { isSure: true }), 'paid')).toEqual({ tells: 'paid' });
});

test('a tip is refunded if the author has closed the account, and the payer is told so', async () => {
  const leaving = signInAs(running, 20);
  const works = publishAs(running, leaving);
  const order = (by: TestPerson) =>
    by.ask(users.tipOrder, { paymethod: 'alipay', amount: 8, toUserId: leaving.user_id, worksId: works });
  const [open, unsure, late] = [await order(giver), await order(other), await order(author)];
  await choose(unsure, 'unknown');
  await choose(late, 'late');
  const { db } = running.service;
  const { mobile } = sql<{ mobile: string }>(db, 'SELECT mobile FROM users WHERE id = 20').get()!;
  const close = async (balance = 0) => {
    await leaving.ask(api.sendVerify, { mobile });
    return leaving.ask(users.cancelAccount, { mobile, code: codes.at(-1), reason: '试试', balance });
  };

  await expect(close()).rejects.toThrow('有一笔打赏正在到账');
  clock += 61;
  await until(async () => (await balance(leaving)) === 8);
  await expect(close()).rejects.toThrow('钱包里还有8元');
  clock += 61;
  await close(8);

  expect(await choose(open, 'paid')).toEqual({});
  await expect(resultOf(open)).rejects.toMatchObject({ isClosed: true });
  // The payment company confirms the payment a day later.
  atOnce(db, () => settle(running.service, unsure.order_id));
  await expect(resultOf(unsure, other)).rejects.toMatchObject({
    isReturned: true,
    message: '作者已注销账号，您支付的8元会原路退回',
  });
  await expect(resultOf(late, author)).resolves.toMatchObject({ order: { amount: 8 } });
});

test.each([
  ['less than the minimum', { amount: 0.99 }],
  ["a user who isn't the author of the work", { toUserId: 5 }],
  ['an unknown payment method', { paymethod: 'cash' }],
])('an order is refused for %s', async (_name, change) => {
  const asked = { paymethod: 'wechat', amount: 8, toUserId: author.user_id, worksId, ...change };
  await expect(giver.ask(users.tipOrder, asked)).rejects.toThrow();
});

test("withdrawals can't exceed the balance and are booked once", async () => {
  await choose(await orderTip(30), 'paid');
  const before = await balance();
  const withdraw = (amount: string, sendId?: string) =>
    author.ask(users.walletWithdraw, { amount, account: 'a@b.example', sendId });
  await expect(withdraw('9.99')).rejects.toThrow('最低提现金额10元');
  const all = before.toFixed(2);
  const both = await Promise.allSettled([withdraw(all, 'one'), withdraw(all, 'two')]);
  expect(both.map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected']);
  expect(await balance()).toBe(0);
  // The app repeats the request because the response was lost.
  const sent = both[0].status === 'fulfilled' ? 'one' : 'two';
  await withdraw(all, sent);
  await expect(withdraw('10.00', sent)).rejects.toThrow(`已申请提现${all}元`);
  expect(await balance()).toBe(0);
  // After new income, the same amount may be meant as another withdrawal.
  await choose(await orderTip(before), 'paid');
  await expect(withdraw(all, sent)).rejects.toThrow(`已申请提现${all}元`);
});

test("the first donation adds a badge, which the user can hide; the list of donations doesn't reveal names", async () => {
  sql(running.service.db, 'UPDATE users SET isDonor = 0 WHERE id = 13').run();
  const donor = signInAs(running, 13);
  const me = async () => (await donor.ask(api.getUserInfo)).user;
  const order = () => donor.ask(users.donateOrder, { paymethod: 'wechat', amount: 18 });
  const give = async () => choose(await order(), 'paid');
  // An order that isn't paid doesn't count as a donation.
  await order();
  await expect(donor.ask(users.donateSettings, { isDonor: true })).rejects.toThrow();
  await give();
  expect(await me()).toMatchObject({ isDonor: true, hasDonated: true });
  await donor.ask(users.donateSettings, { isDonor: false });
  await give();
  expect(await me()).toMatchObject({ isDonor: false, hasDonated: true });

  const { donates } = await other.ask(users.donateList);
  expect(donates[0]).toMatchObject({ amount: 18, user: { mobile: expect.stringMatching(/^1\*{8}\d{2}$/) } });
});
