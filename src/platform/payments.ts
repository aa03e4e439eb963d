import { cashierPage } from './cashier';
import type { PaymentEnd, Payments } from './contracts';
import { visit } from './phoneBrowser';

export const payments: Payments = {
  async pay(...order) {
    let told: URLSearchParams | undefined;
    try {
      told = await visit(cashierPage(...order), 'quillet://paid');
    } catch {
      // The payment page couldn't be opened, so nothing was paid.
      return 'failed';
    }
    const end = told?.get('payment') as PaymentEnd | 'error' | undefined;
    if (end === 'error') throw new Error('The payment SDK failed');
    return end ?? 'cancelled';
  },
};
