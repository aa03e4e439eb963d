import { useEffect, useEffectEvent, useState } from 'react';

import { checkOrder, type Outcome, shown } from './orders';
import type { OpenOrder } from './unfinished';

/** Milliseconds. */
const pause = 3000;

/** Asks until the order is paid or closed, or the view is gone. Undefined until the first answer. */
export function usePaymentResult(order: OpenOrder): Outcome | undefined {
  const [outcome, setOutcome] = useState<Outcome>();
  const look = useEffectEvent(() => checkOrder(order));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let isThere = true;
    async function check() {
      const answer = (await look()) ?? { state: 'open' };
      if (!isThere) return;
      setOutcome(answer);
      if (answer.state === 'open') timer = setTimeout(check, pause);
    }
    shown.add(order.orderId);
    void check();
    return () => {
      isThere = false;
      shown.delete(order.orderId);
      clearTimeout(timer);
    };
  }, [order.orderId]);
  return outcome;
}
