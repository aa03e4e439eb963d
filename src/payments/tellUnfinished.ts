import { unfinishedOrders } from './unfinished';

/** When the app opens. Mostly there is nothing to tell, and then the way to pay isn't fetched. */
export async function tellUnfinished(): Promise<void> {
  const orders = await unfinishedOrders();
  if (orders.length > 0)
    await import('./orders').then(
      ({ followOrder }) => orders.forEach(followOrder),
      () => undefined,
    );
}
