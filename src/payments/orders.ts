/** An order, from the moment it is made until the service says that it is over. */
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

/** Of a tip: who gets it, and for what. */
export interface Receiver {
  toUserId: number;
  worksId: number;
}

/** Makes an order and has it paid. Answers what is known of it then, and how to ask for its result. */
export async function payOrder(paymethod: PayMethod, amount: number, consent: Consent, receiver?: Receiver) {
  const asked = { paymethod, amount, ...consent };
  const {
    order_id: orderId,
    trade_no: tradeNo,
    payment,
  } = receiver ? await ask(API.users.tipOrder, { ...asked, ...receiver }) : await ask(API.users.donateOrder, asked);
  const order: OpenOrder = { kind: receiver ? 'tip' : 'donation', orderId, tradeNo, worksId: receiver?.worksId };
  await keepOrder(order);

  try {
    const end = await (paymethod === 'wechat'
      ? payments.pay('wechat', weChatOrder(payment as WeChatPayParams))
      : payments.pay('alipay', payment as string));
    if (end !== 'cancelled' && end !== 'failed') return { end, order };
    // The kit goes by what it has seen: whoever paid may have closed it before it heard so.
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
 * "closed": it wasn't paid and can't be any more. "returned": it was, but the money went back. `isUnheard`: nobody
 * knows, as the server hasn't answered.
 */
export type Outcome =
  | { state: 'open'; isUnheard?: boolean }
  | { state: 'closed' }
  | { state: 'paid'; amount: number }
  | { state: 'returned'; reason: string };

/** Servers needn't say that an order never will be paid: then it is open like one without an answer. */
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

/** Asks whether an order is over. When it is paid, the rest of the app hears of it. */
async function checkOrder(order: OpenOrder): Promise<Outcome> {
  const outcome = await outcomeOf(order);
  if (outcome.state !== 'open') await forgetOrder(order.orderId);
  if (outcome.state === 'paid') {
    if (order.kind === 'tip') EventEmitter.emit('works-tip', order.worksId);
    else void renewUser();
  }
  return outcome;
}

/** A donor has a badge. */
async function renewUser() {
  const user = await User.getUserInfo().catch(() => undefined);
  if (user) EventEmitter.emit(`user-update-${User.user_id}`, user);
}

/** Ids of orders whose end the user has been told of, or sees on the screen. */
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
 * Whoever pays for the same once more hears first what has become of the last time, and is asked when nobody knows.
 * Undefined when nothing more is to be paid.
 */
export async function tellEarlier(kind: OpenOrder['kind'], worksId?: number): Promise<Consent | undefined> {
  const earlier = (await unfinishedOrders()).filter((order) => order.kind === kind && order.worksId === worksId);
  const outcomes = await Promise.all(earlier.map(checkOrder));
  earlier.forEach((order, index) => tell(order, outcomes[index]));
  if (outcomes.some(({ state }) => state === 'paid' || state === 'returned')) return undefined;
  const isClear = outcomes.every(
    (outcome, index) => outcome.state !== 'open' || (earlier[index].isGivenUp && !outcome.isUnheard),
  );
  return isClear ? {} : askWhetherToPay();
}

/** For the screen that shows how an order ends. Answers what is to be called when it closes. */
export function showOrder(order: OpenOrder, show: (outcome: Outcome) => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let isOpen = true;
  async function look() {
    const outcome = await checkOrder(order);
    // Once the money is there nobody asks again.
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

/** Asks after an order until it is over, and tells how it ended wherever the user is by then. */
export async function followOrder(order: OpenOrder): Promise<void> {
  const { orderId } = order;
  if (followed.has(orderId)) return;
  followed.add(orderId);
  /** In milliseconds. The more often there was nothing new, the longer: some servers never say that it is over. */
  let pause = 3000;
  for (;;) {
    await wait(pause);
    const isOver = (await unfinishedOrders()).every((other) => other.orderId !== orderId);
    if (isOver) break;
    // The tab that somebody looks at is the one to tell.
    const isSeen = appState.current() === 'active';
    if (!isSeen || shown.has(orderId)) continue;
    tell(order, await checkOrder(order));
    pause = Math.min(1.5 * pause, 3_600_000);
  }
  followed.delete(orderId);
}
