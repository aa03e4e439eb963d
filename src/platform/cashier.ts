import type { Payments } from './contracts';
import { deployment } from './deployment';
import { nativeLog } from './nativeLog';

/**
 * The payment kits of other companies can't be had here. In their place the server has a cashier's page, where
 * no money moves and the user chooses how the payment is to end.
 */
export function cashierPage(...[kit, order]: Parameters<Payments['pay']>): string {
  nativeLog.record('payments', kit, order);
  return `${deployment.get('apiHost')}/cashier/${kit}?${typeof order === 'string' ? order : new URLSearchParams({ ...order })}`;
}
