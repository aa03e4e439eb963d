/**
 * Orders that were made on this device and that the service hasn't called over. One that was paid just before the app
 * was closed or loaded again is told of when it opens.
 */
import { serviceTime } from '@/platform/clock';
import { jsonStore } from '@/services/jsonStore';

export interface OpenOrder {
  kind: 'donation' | 'tip';
  orderId: number;
  /** Absent when the payment kit has failed. */
  tradeNo?: string;
  /** Of a tip. */
  worksId?: number;
  /** The user thinks that it wasn't paid, or has had a day to find out: nobody is asked about it any more. */
  isGivenUp?: boolean;
}

interface Kept extends OpenOrder {
  userId: number;
  /** Milliseconds. Absent in what an earlier app has kept, until the next order. */
  madeAt?: number;
}

const key = 'unfinished-payments';

/** Some servers never say that an order is over. */
const most = 20;

const dated = (order: Kept) => ({ madeAt: serviceTime(), ...order });

/** Without a store there is only nothing to tell later. */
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

/** Those of the signed-in user. */
export async function unfinishedOrders(): Promise<OpenOrder[]> {
  const kept = await jsonStore.get<Kept[]>(key).catch(() => null);
  const yesterday = serviceTime() - 86_400_000;
  return (kept ?? [])
    .filter(({ userId }) => userId === User.user_id)
    .map((order) => ({ ...order, isGivenUp: order.isGivenUp || dated(order).madeAt < yesterday }));
}
