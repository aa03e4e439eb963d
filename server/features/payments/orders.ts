/**
 * Payment orders. The app creates an order, the user pays it on the cashier page, and its amount is booked exactly
 * once.
 */
import { randomBytes } from 'node:crypto';

import type { NewOrder, PaidOrder } from '@/api/payments';
import { showMentions } from '@/models/mentionMarkup';
import { beginningOf } from '@/services/characters';
import { escapeMarkup as escape } from '@/templates/markup/tree';

import { type Call, Refusal, type RequestData, type Service } from '../../contracts';
import { sql } from '../../database';
import { text, whole } from '../../input';
import { inYuan, readCents } from './money';

export interface Order {
  id: number;
  userId: number | null;
  kind: 'donation' | 'tip';
  cents: number;
  toUserId: number | null;
  worksId: number | null;
  tradeNo: string;
  sign: string;
  /** 'returned': the money was refunded, because the author had closed the account before it arrived. */
  state: 'open' | 'pending' | 'unknown' | 'paid' | 'returned' | 'closed';
  createdAt: number;
  /** The time when the money arrived or will arrive. */
  paidAt: number | null;
}

/** The minimum amounts of donations and tips, in cents. */
const least = { donation: 800, tip: 100 };

/**
 * In seconds: the time for paying an open order, and the time after which a payment with an unknown outcome counts as
 * failed.
 */
const lives = { open: 900, unknown: 86_400 };

/** Returns the payment data in the format that the SDKs of Alipay and WeChat Pay expect. */
function paymentOf({ id, cents, tradeNo, sign, createdAt }: Order, method: unknown): NewOrder['payment'] {
  if (method === 'wechat') {
    return {
      partnerid: 'quillet',
      prepayid: `wx${id}`,
      noncestr: tradeNo,
      timestamp: createdAt,
      package: 'Sign=WXPay',
      sign,
    };
  }
  return String(new URLSearchParams({ out_trade_no: tradeNo, total_amount: inYuan(cents).toFixed(2), sign }));
}

type Receiver = { toUserId: number; worksId: number };

/**
 * Closes earlier orders of the same user for the same purpose, so that nobody pays twice by accident on a payment page
 * that is still open. If an earlier payment may still arrive, the user must confirm the new one (`isSure`).
 */
function endEarlier(service: Service, purpose: Pick<Order, 'userId' | 'kind' | 'worksId'>, isSure: boolean) {
  const same = 'userId = @userId AND kind = @kind AND worksId IS @worksId';
  const underWay = sql<Order>(service.db, `SELECT * FROM orders WHERE ${same} AND state IN ('pending', 'unknown')`)
    .all(purpose)
    .find((order) => !isClosed(order, service));
  if (underWay && !isSure) throw new Refusal(`您之前支付的${inYuan(underWay.cents)}元还在确认中，请等它有了结果再支付`);
  sql(service.db, `UPDATE orders SET state = 'closed' WHERE ${same} AND state = 'open'`).run(purpose);
}

function createOrder(data: RequestData, call: Call, kind: Order['kind'], receiver?: Receiver): NewOrder {
  const userId = call.requireUser();
  const { db, now } = call.service;
  if (data.paymethod !== 'alipay' && data.paymethod !== 'wechat') throw new Refusal('请选择支付方式');
  const cents = readCents(data.amount);
  if (cents < least[kind]) throw new Refusal(`请输入${inYuan(least[kind])}元以上的金额`);
  endEarlier(call.service, { userId, kind, worksId: receiver?.worksId ?? null }, data.isSure === true);
  const order = sql<Order>(
    db,
    `INSERT INTO orders (userId, kind, cents, toUserId, worksId, tradeNo, sign, createdAt)
     VALUES (@userId, @kind, @cents, @toUserId, @worksId, @tradeNo, @sign, @createdAt) RETURNING *`,
  ).get({
    toUserId: null,
    worksId: null,
    ...receiver,
    userId,
    kind,
    cents,
    createdAt: now(),
    tradeNo: `Q${now()}${randomBytes(6).toString('hex')}`,
    sign: randomBytes(24).toString('hex'),
  })!;
  return { order_id: order.id, trade_no: order.tradeNo, payment: paymentOf(order, data.paymethod) };
}

export const donate = (data: RequestData, call: Call) => createOrder(data, call, 'donation');

export function tip(data: RequestData, call: Call) {
  const works = sql<{ id: number; userId: number }>(
    call.service.db,
    'SELECT id, userId FROM works WHERE id = ? AND userId = ? AND isPublic = 1 AND allowTip = 1',
  ).get(whole(data.worksId), whole(data.toUserId));
  if (!works) throw new Refusal('这件作品现在不能打赏');
  return createOrder(data, call, 'tip', { toUserId: works.userId, worksId: works.id });
}

/**
 * Whether an order can't be paid any more, because it has expired or because the author who would receive the tip has
 * closed the account.
 */
export const isClosed = ({ state, createdAt, kind, toUserId }: Order, { now }: Service) =>
  state === 'closed' ||
  (state === 'open' && kind === 'tip' && !toUserId) ||
  ((state === 'open' || state === 'unknown') && createdAt + lives[state] < now());

/** Whether a tip for this author is still pending. */
export const hasTipOnItsWay = ({ db }: Service, authorId: number) =>
  sql(db, "SELECT 1 FROM orders WHERE toUserId = ? AND state = 'pending'").get(authorId) !== undefined;

/** Returns a paid order. Refuses with the reason if the money hasn't arrived. Only the payer has access to an order. */
export function readResult(data: RequestData, call: Call, kind: Order['kind']): PaidOrder {
  const order = sql<Order>(call.service.db, 'SELECT * FROM orders WHERE id = ? AND userId = ? AND kind = ?').get(
    whole(data.order_id),
    call.requireUser(),
    kind,
  );
  const tradeNo = text(data.trade_no);
  if (!order || (tradeNo && tradeNo !== order.tradeNo)) throw new Refusal('没有找到该订单', { isClosed: true });
  if (order.state === 'returned') {
    throw new Refusal(`作者已注销账号，您支付的${inYuan(order.cents)}元会原路退回`, {
      isClosed: true,
      isReturned: true,
    });
  }
  if (order.state !== 'paid') throw new Refusal('还没有收到付款', { isClosed: isClosed(order, call.service) });
  return { order: { order_id: order.id, amount: inYuan(order.cents) } };
}

/**
 * Books the money of an order. Further calls for the same order have no effect. If the author has closed the account,
 * the tip is refunded.
 */
export function settle(service: Service, id: number): void {
  const { db, now } = service;
  const order = sql<Order>(
    db,
    `UPDATE orders SET paidAt = ?, state = CASE WHEN kind = 'tip' AND toUserId IS NULL THEN 'returned' ELSE 'paid' END
     WHERE id = ? AND state IN ('open', 'pending', 'unknown') RETURNING *`,
  ).get(now(), id);
  if (order?.kind === 'donation') thankDonor(service, order);
  else if (order?.toUserId) payAuthor(service, order, order.toUserId);
}

/**
 * Shows the donor badge after the first donation. Later donations don't change it, because the donor may have hidden
 * it.
 */
function thankDonor({ db }: Service, { userId }: Order) {
  sql(
    db,
    `UPDATE users SET isDonor = 1 WHERE id = @userId
       AND (SELECT COUNT(*) FROM orders WHERE userId = @userId AND kind = 'donation' AND state = 'paid') = 1`,
  ).run({ userId });
}

function payAuthor({ db, notify, person }: Service, order: Order, authorId: number) {
  const { id, userId, worksId, cents, paidAt } = order;
  sql(db, `INSERT INTO walletEntries (userId, cents, kind, orderId, createdAt) VALUES (?, ?, 'tip', ?, ?)`).run(
    authorId,
    cents,
    id,
    paidAt,
  );
  if (!userId) return;
  if (worksId)
    sql(db, 'INSERT INTO tips (worksId, userId, cents, createdAt) VALUES (?, ?, ?, ?)').run(
      worksId,
      userId,
      cents,
      paidAt,
    );
  if (userId === authorId) return;
  const works =
    worksId &&
    sql<{ title: string; description: string }>(db, 'SELECT title, description FROM works WHERE id = ?').get(worksId);
  const name = works ? works.title || beginningOf(showMentions(works.description).split('\n')[0], 20) : '';
  const line = `${person(userId)!.username}打赏了你的作品${name && `《${name}》`} ${inYuan(cents).toFixed(2)}元`;
  notify(authorId, {
    eventType: 'works-tip',
    message: {
      type: 'works-tip',
      subject: '收到一笔打赏',
      text: line,
      content: `<p>${escape(line)}，已存入<a href="app-page" page="walletIndex">钱包</a>。</p>`,
      ...(worksId && { works: { id: worksId } }),
    },
    from: userId,
  });
}

/** Books all pending payments whose time of arrival has come. */
export function settleArrived(service: Service): void {
  const arrived = sql<{ id: number }>(service.db, "SELECT id FROM orders WHERE state = 'pending' AND paidAt <= ?").all(
    service.now(),
  );
  for (const { id } of arrived) settle(service, id);
}
