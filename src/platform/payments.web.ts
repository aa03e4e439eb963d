import { cashierPage } from './cashier';
import type { PaymentEnd, Payments } from './contracts';
import { showOutsidePage } from './outsidePage.web';

/**
 * Closing the payment page cancels the payment. If the user has already chosen a result on this page, the payment
 * counts as pending instead.
 */
export const payments: Payments = {
  pay: (...order) =>
    new Promise((resolve, reject) => {
      let isChosen = false;
      const end = (how: PaymentEnd) => {
        close();
        resolve(how);
      };
      function hear(told?: { payment?: PaymentEnd | 'chosen' | 'error' }) {
        if (told?.payment === 'chosen') {
          isChosen = true;
        } else if (told?.payment === 'error') {
          close();
          reject(new Error('The payment SDK failed'));
        } else if (told?.payment) {
          end(told.payment);
        }
      }
      const close = showOutsidePage({
        title: '收银台',
        closeLabel: '取消支付',
        address: cashierPage(...order),
        onMessage: hear,
        onLeave: () => end(isChosen ? 'pending' : 'cancelled'),
      });
    }),
};
