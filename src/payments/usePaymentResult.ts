import { useEffect, useEffectEvent, useState } from 'react';

import { type Outcome, showOrder } from './orders';
import type { OpenOrder } from './unfinished';

/**
 * Returns the result of an order, or undefined until the first response. Requests it repeatedly until the result is
 * final or the component unmounts.
 */
export function usePaymentResult(order: OpenOrder): Outcome | undefined {
  const [outcome, setOutcome] = useState<Outcome>();
  const show = useEffectEvent(() => showOrder(order, setOutcome));
  useEffect(() => show(), [order.orderId]);
  return outcome;
}
