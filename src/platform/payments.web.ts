import { backKey } from './backKey';
import { cashierPage } from './cashier';
import type { PaymentEnd, Payments } from './contracts';

const style = `
  .quillet-cashier {
    width: 100%; max-width: 430px; height: 100dvh; max-height: none; margin: 0 auto; padding: 0; border: 0; overflow: hidden; background: #191a1d;
  }
  .quillet-cashier::backdrop { background: #000; }
  .quillet-cashier iframe { display: block; width: 100%; height: 100%; border: 0; }
  .quillet-cashier button {
    position: absolute; top: 8px; left: 8px; width: 44px; height: 44px; border: 0; background: none; color: #fffffe; font-size: 26px; cursor: pointer;
  }
`;

/** The cashier's page over the whole app. Closing it cancels the payment, unless something was chosen there already. */
export const payments: Payments = {
  pay: (...order) =>
    new Promise((resolve, reject) => {
      const dialog = document.createElement('dialog');
      dialog.className = 'quillet-cashier';
      dialog.setAttribute('aria-label', '收银台');
      const look = document.createElement('style');
      look.textContent = style;
      const frame = document.createElement('iframe');
      frame.title = '收银台';
      frame.src = cashierPage(...order);
      const close = document.createElement('button');
      close.type = 'button';
      close.textContent = '×';
      close.setAttribute('aria-label', '取消支付');

      let isChosen = false;
      function end(how: PaymentEnd | 'error') {
        releaseBackKey();
        window.removeEventListener('message', hear);
        dialog.remove();
        if (how === 'error') reject(new Error('The payment kit has failed'));
        else resolve(how);
      }
      function hear({ source, data }: MessageEvent) {
        if (source !== frame.contentWindow || !data?.payment) return;
        if (data.payment === 'chosen') isChosen = true;
        else end(data.payment);
      }
      const leave = () => end(isChosen ? 'pending' : 'cancelled');
      const releaseBackKey = backKey.addListener(() => {
        leave();
        return true;
      });
      window.addEventListener('message', hear);
      close.addEventListener('click', leave);
      dialog.addEventListener('cancel', (event) => {
        event.preventDefault();
        leave();
      });
      dialog.append(look, frame, close);
      document.body.append(dialog);
      dialog.showModal();
    }),
};
