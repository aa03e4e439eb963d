/** An order, from the moment it is made until it is paid or given up. */
import type { PayMethod, WeChatPayParams } from '@/api/payments';
import { ask } from '@/models/ask';
import { weChatOrder } from '@/models/weChatOrder';
import { payments } from '@/platform/payments';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';

import { forgetOrder, keepOrder, type OpenOrder } from './unfinished';

/** Of a tip: who gets it, and for what. */
export interface Receiver {
  toUserId: number;
  worksId: number;
}

/** Makes an order and has it paid. Answers what the payment kit knows of it, and how to ask for its result. */
export async function payOrder(paymethod: PayMethod, amount: number, receiver?: Receiver) {
  const {
    order_id: orderId,
    trade_no: tradeNo,
    payment,
  } = receiver
    ? await ask(API.users.tipOrder, { paymethod, amount, ...receiver })
    : await ask(API.users.donateOrder, { paymethod, amount });
  const order: OpenOrder = { kind: receiver ? 'tip' : 'donation', orderId, tradeNo, worksId: receiver?.worksId };
  await keepOrder(order);

  try {
    const end = await (paymethod === 'wechat'
      ? payments.pay('wechat', weChatOrder(payment as WeChatPayParams))
      : payments.pay('alipay', payment as string));
    return { end, order };
  } catch {
    return { end: 'pending' as const, order: { ...order, tradeNo: undefined } };
  }
}

/** "closed": it wasn't paid and can't be any more. */
export type Outcome = { state: 'open' | 'closed' } | { state: 'paid'; amount: number };

/** Asks whether an order is paid. When it is, the rest of the app hears of it. */
export async function checkOrder({ kind, orderId, tradeNo, worksId }: OpenOrder): Promise<Outcome> {
  const url = kind === 'tip' ? API.users.tipResult : API.users.donateResult;
  try {
    const { order } = await ask(url, { order_id: orderId, trade_no: tradeNo });
    if (!order) return { state: 'open' };
    await forgetOrder(orderId);
    if (kind === 'tip') EventEmitter.emit('works-tip', worksId);
    else void renewUser();
    return { state: 'paid', amount: order.amount };
  } catch (failure: any) {
    if (failure?.isClosed !== true) return { state: 'open' };
    await forgetOrder(orderId);
    return { state: 'closed' };
  }
}

/** A donor has a badge. */
async function renewUser() {
  const user = await User.getUserInfo().catch(() => undefined);
  if (user) EventEmitter.emit(`user-update-${User.user_id}`, user);
}

export async function tellWhatWasPaid(orders: OpenOrder[]): Promise<void> {
  for (const order of orders) {
    const outcome = await checkOrder(order);
    if (outcome.state !== 'paid') continue;
    if (order.kind === 'tip') Tools.alert('打赏成功', `您的${outcome.amount}元已经送到作者手里。`);
    else Tools.alert('捐赠成功', `谢谢您捐赠的${outcome.amount}元。`);
  }
}
