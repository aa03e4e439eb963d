/**
 * Orders that were made on this device and aren't over. One that was paid just before the app was closed or loaded
 * again is told of when it opens.
 */
import { jsonStore } from '@/services/jsonStore';

export interface OpenOrder {
  kind: 'donation' | 'tip';
  orderId: number;
  /** Absent when the payment kit has failed. */
  tradeNo?: string;
  /** Of a tip. */
  worksId?: number;
}

interface Kept extends OpenOrder {
  userId: number;
  /** Unix milliseconds. */
  madeAt?: number;
}

/** Money that nobody has seen in a day won't come any more. */
const mayEnd = ({ madeAt = 0 }: Kept) => madeAt > Date.now() - 86_400_000;

const key = 'unfinished-payments';

/** Without a store there is only nothing to tell later. */
const change = (edit: (kept: Kept[]) => Kept[]) =>
  jsonStore
    .update<Kept[]>(key, (kept) => edit(kept ?? []))
    .then(
      () => undefined,
      () => undefined,
    );

export const keepOrder = (order: OpenOrder) =>
  change((kept) => [...kept.filter(mayEnd), { ...order, userId: User.user_id, madeAt: Date.now() }]);

export const forgetOrder = (orderId: number) => change((kept) => kept.filter((order) => order.orderId !== orderId));

/** Those of the signed-in user. */
export async function unfinishedOrders(): Promise<OpenOrder[]> {
  const kept = await jsonStore.get<Kept[]>(key).catch(() => null);
  return (kept ?? []).filter((order) => order.userId === User.user_id && mayEnd(order));
}
