import { unfinishedOrders } from './unfinished';

/**
 * Called when the app starts, to show the results of earlier payments. The payment code is only loaded if there are
 * unfinished orders.
 */
export async function tellUnfinished(): Promise<void> {
  const orders = await unfinishedOrders();
  if (orders.length > 0)
    await import('./orders').then(
      ({ followOrder }) => orders.forEach(followOrder),
      () => undefined,
    );
}
