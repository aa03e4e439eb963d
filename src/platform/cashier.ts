import type { Payments } from './contracts';
import { deployment } from './deployment';
import { nativeLog } from './nativeLog';

/**
 * Returns the address of the page that replaces the payment SDKs of WeChat and Alipay, which aren't part of the app. On
 * this page of the service no money moves, and the user chooses how the payment ends.
 */
export function cashierPage(...[kit, order]: Parameters<Payments['pay']>): string {
  nativeLog.record('payments', kit, order);
  return `${deployment.get('apiHost')}/cashier/${kit}?${typeof order === 'string' ? order : new URLSearchParams({ ...order })}`;
}
