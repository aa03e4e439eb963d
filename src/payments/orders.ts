/** Handles payment orders, from their creation until the service reports that they are paid or closed. */
import type { Consent, PayMethod, WeChatPayParams } from '@/api/payments';
import { ask } from '@/models/ask';
import { weChatOrder } from '@/models/weChatOrder';
import { alerts } from '@/platform/alerts';
import { appState } from '@/platform/appState';
import { payments } from '@/platform/payments';
import { wait } from '@/platform/promises';
import { API } from '@/services/endpoints';
import { isAnswered } from '@/services/openReply';
import { Tools } from '@/services/Tools';

import { forgetOrder, giveUpOrder, keepOrder, type OpenOrder, unfinishedOrders } from './unfinished';

/** The user who receives a tip, and the work for which it is given. */
export interface Receiver {
  toUserId: number;
  worksId: number;
}

/** What the user pays for, and whether they still want to: the form may have been closed or covered meanwhile. */
interface Purpose {
  receiver?: Receiver;
  isWanted: () => boolean;
}

/**
 * Creates an order and lets the user pay it. Returns the result according to the payment SDK, and the order, whose
 * final result has to be requested from the service. Returns undefined if the user has gone on before they could pay.
 */
export async function payOrder(paymethod: PayMethod, amount: number, consent: Consent, purpose: Purpose) {
  const { receiver, isWanted } = purpose;
  const asked = { paymethod, amount, ...consent };
  const {
    order_id: orderId,
    trade_no: tradeNo,
    payment,
  } = receiver ? await ask(API.users.tipOrder, { ...asked, ...receiver }) : await ask(API.users.donateOrder, asked);
  if (!isWanted()) return undefined;
  const order: OpenOrder = { kind: receiver ? 'tip' : 'donation', orderId, tradeNo, worksId: receiver?.worksId };
  await keepOrder(order);

  try {
    const end = await (paymethod === 'wechat'
      ? payments.pay('wechat', weChatOrder(payment as WeChatPayParams))
      : payments.pay('alipay', payment as string));
    if (end !== 'cancelled' && end !== 'failed') return { end, order };
    // The payment SDK may report a cancellation although the order was paid, if the user closed the payment page too
    // early. So the service is asked as well.
    const { state } = await outcomeOf(order);
    if (state === 'paid' || state === 'returned') return { end: 'paid' as const, order };
    await giveUpOrder(orderId);
    return { end, order };
  } catch {
    return { end: 'pending' as const, order: { ...order, tradeNo: undefined } };
  } finally {
    void followOrder(order);
  }
}

/**
 * "closed": the order wasn't paid and can't be paid any more. "returned": the order was paid, but the money was
 * refunded. `isUnheard`: the result is unknown, because the service hasn't responded.
 */
export type Outcome =
  | { state: 'open'; isUnheard?: boolean }
  | { state: 'closed' }
  | { state: 'paid'; amount: number }
  | { state: 'returned'; reason: string };

/**
 * Requests the result of an order. Some servers never report that an unpaid order is closed. Such an order stays
 * "open".
 */
async function outcomeOf({ kind, orderId, tradeNo }: OpenOrder): Promise<Outcome> {
  const url = kind === 'tip' ? API.users.tipResult : API.users.donateResult;
  try {
    const { order } = await ask(url, { order_id: orderId, trade_no: tradeNo });
    return order ? { state: 'paid', amount: order.amount } : { state: 'open' };
  } catch (failure: any) {
    if (!failure?.isClosed) return { state: 'open', isUnheard: !isAnswered(failure) };
    return failure.isReturned ? { state: 'returned', reason: failure.message } : { state: 'closed' };
  }
}

/** Requests the result of an order. If the order has been paid, notifies the other parts of the app. */
async function checkOrder(order: OpenOrder): Promise<Outcome> {
  const outcome = await outcomeOf(order);
  if (outcome.state !== 'open') await forgetOrder(order.orderId);
  if (outcome.state === 'paid') {
    if (order.kind === 'tip') EventEmitter.emit('works-tip', order.worksId);
    else void renewUser();
  }
  return outcome;
}

/** Reloads the user's record, because donors have a badge. */
async function renewUser() {
  const user = await User.getUserInfo().catch(() => undefined);
  if (user) EventEmitter.emit(`user-update-${User.user_id}`, user);
}

/** The ids of orders whose result has been shown to the user or is visible on the screen. */
const shown = new Set<number>();

function tell({ kind, orderId }: OpenOrder, outcome: Outcome): void {
  if (shown.has(orderId) || outcome.state === 'open' || outcome.state === 'closed') return;
  shown.add(orderId);
  if (outcome.state === 'returned') Tools.alert('打赏已退回', outcome.reason);
  else if (kind === 'tip') Tools.alert('打赏成功', `您之前打赏的${outcome.amount}元已经送到作者手里。`);
  else Tools.alert('捐赠成功', `谢谢您之前捐赠的${outcome.amount}元。`);
}

const askWhetherToPay = () =>
  new Promise<Consent | undefined>((resolve) =>
    alerts.show('上次的支付还没有结果', '如果钱已经付出，再支付一次就会付两次。', [
      { text: '先不支付', onPress: () => resolve(undefined) },
      { text: '仍要支付', onPress: () => resolve({ isSure: true }) },
    ]),
  );

/**
 * Called before the user pays for the same purpose again. Shows how the earlier orders ended or, if that is unknown,
 * asks whether the user wants to pay nevertheless. Returns undefined if the user shouldn't or doesn't want to pay
 * again.
 */
export async function tellEarlier({ receiver, isWanted }: Purpose): Promise<Consent | undefined> {
  const kind = receiver ? 'tip' : 'donation';
  const worksId = receiver?.worksId;
  const earlier = (await unfinishedOrders()).filter((order) => order.kind === kind && order.worksId === worksId);
  const outcomes = await Promise.all(earlier.map(checkOrder));
  earlier.forEach((order, index) => tell(order, outcomes[index]));
  if (outcomes.some(({ state }) => state === 'paid' || state === 'returned')) return undefined;
  const isClear = outcomes.every(
    (outcome, index) => outcome.state !== 'open' || (earlier[index].isGivenUp && !outcome.isUnheard),
  );
  if (!isWanted()) return undefined;
  return isClear ? {} : askWhetherToPay();
}

/**
 * Reports the result of an order to the screen that shows it, until the result is final. Returns a function that the
 * screen must call when it closes.
 */
export function showOrder(order: OpenOrder, show: (outcome: Outcome) => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let isOpen = true;
  async function look() {
    const outcome = await checkOrder(order);
    // The screen has closed. The result is shown in an alert instead, because finished orders aren't requested again.
    if (!isOpen) return tell(order, outcome);
    show(outcome);
    if (outcome.state === 'open') timer = setTimeout(look, 3000);
  }
  shown.add(order.orderId);
  void look();
  return () => {
    isOpen = false;
    shown.delete(order.orderId);
    clearTimeout(timer);
  };
}

const followed = new Set<number>();

/** Requests the result of an order until it is final, and shows it to the user on whatever screen is open then. */
export async function followOrder(order: OpenOrder): Promise<void> {
  const { orderId } = order;
  if (followed.has(orderId)) return;
  followed.add(orderId);
  /**
   * Milliseconds until the next request. The interval grows with each attempt, because some servers never report that
   * an order is closed.
   */
  let pause = 3000;
  for (;;) {
    await wait(pause);
    const isOver = (await unfinishedOrders()).every((other) => other.orderId !== orderId);
    if (isOver) break;
    // If the app is open in several browser tabs, only the visible tab shows the result.
    const isSeen = appState.current() === 'active';
    if (!isSeen || shown.has(orderId)) continue;
    tell(order, await checkOrder(order));
    pause = Math.min(1.5 * pause, 3_600_000);
  }
  followed.delete(orderId);
}
