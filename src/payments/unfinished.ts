/**
 * Stores the orders of this device whose result isn't final yet. If the app is closed just after a payment, the user
 * sees the result at the next start.
 */
import { serviceTime } from '@/platform/clock';
import { jsonStore } from '@/services/jsonStore';

export interface OpenOrder {
  kind: 'donation' | 'tip';
  orderId: number;
  /** The number of the order at the payment company. Undefined if the payment SDK has failed. */
  tradeNo?: string;
  /** The id of the work that the author is tipped for. Undefined for donations. */
  worksId?: number;
  /**
   * Whether the payment was cancelled or the order is older than a day. The user can then pay again without being asked
   * about this order, unless the request for its result fails.
   */
  isGivenUp?: boolean;
}

interface Kept extends OpenOrder {
  userId: number;
  /**
   * When the order was created, in milliseconds. Earlier versions of the app didn't store this time. Their orders
   * receive the current time when the list is next changed.
   */
  madeAt?: number;
}

const key = 'unfinished-payments';

/**
 * The maximum number of stored orders. Some servers never report that an order is closed, so the list would grow
 * without limit.
 */
const most = 20;

const dated = (order: Kept) => ({ madeAt: serviceTime(), ...order });

/**
 * Changes the stored orders. Errors of local storage are ignored: the user then only misses the result of a payment at
 * the next start.
 */
const change = (edit: (kept: Kept[]) => Kept[]) =>
  jsonStore
    .update<Kept[]>(key, (kept) => edit((kept ?? []).map(dated)).slice(-most))
    .then(
      () => undefined,
      () => undefined,
    );

export const keepOrder = (order: OpenOrder) => change((kept) => [...kept, dated({ ...order, userId: User.user_id })]);

export const giveUpOrder = (orderId: number) =>
  change((kept) => kept.map((order) => (order.orderId === orderId ? { ...order, isGivenUp: true } : order)));

export const forgetOrder = (orderId: number) => change((kept) => kept.filter((order) => order.orderId !== orderId));

/** Returns the unfinished orders of the signed-in user. */
export async function unfinishedOrders(): Promise<OpenOrder[]> {
  const kept = await jsonStore.get<Kept[]>(key).catch(() => null);
  const yesterday = serviceTime() - 86_400_000;
  return (kept ?? [])
    .filter(({ userId }) => userId === User.user_id)
    .map((order) => ({ ...order, isGivenUp: order.isGivenUp || dated(order).madeAt < yesterday }));
}
