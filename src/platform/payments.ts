import { openAuthSessionAsync } from 'expo-web-browser';

import { cashierPage } from './cashier';
import type { PaymentEnd, Payments } from './contracts';

/** The cashier leads here when it is done. */
const wayBack = 'quillet://paid';

export const payments: Payments = {
  async pay(...order) {
    const outcome = await openAuthSessionAsync(`${cashierPage(...order)}&back=${encodeURIComponent(wayBack)}`, wayBack);
    if (outcome.type !== 'success') return 'cancelled';
    const told = new URL(outcome.url).searchParams.get('payment') as PaymentEnd | 'error';
    if (told === 'error') throw new Error('The payment kit has failed');
    return told;
  },
};
