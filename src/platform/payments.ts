import { appState } from './appState';
import { cashierPage } from './cashier';
import type { Payments } from './contracts';
import { links } from './links';

/** The phone's browser shows the cashier. It tells the app nothing: how it ended is asked of the server. */
export const payments: Payments = {
  async pay(...order) {
    await links.open(cashierPage(...order));
    return new Promise((resolve) => {
      const stop = appState.onChange((state) => {
        if (state !== 'active') return;
        stop();
        resolve('pending');
      });
    });
  },
};
