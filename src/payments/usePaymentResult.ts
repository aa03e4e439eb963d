import { useEffect, useEffectEvent, useState } from 'react';

import { type Outcome, showOrder } from './orders';
import type { OpenOrder } from './unfinished';

/** Asks until the order is paid or closed, or the view is gone. Undefined until the first answer. */
export function usePaymentResult(order: OpenOrder): Outcome | undefined {
  const [outcome, setOutcome] = useState<Outcome>();
  const show = useEffectEvent(() => showOrder(order, setOutcome));
  useEffect(() => show(), [order.orderId]);
  return outcome;
}
