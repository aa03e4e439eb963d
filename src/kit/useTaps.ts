import { useEffect, useLayoutEffect, useRef, useState } from 'react';

import { doubleTap } from './tapLimits';
import type { TapTargetProps } from './TapTarget.types';

/**
 * Distinguishes single taps from double taps: a single tap waits until a second one can be ruled out. The phones' own
 * gesture recognisers aren't used for this, because a recogniser that waits loses its tap to the recognisers of the
 * views around it.
 */
export function useTaps(props: Pick<TapTargetProps, 'onPress' | 'onDoublePress'>) {
  const latest = useRef(props);
  useLayoutEffect(() => void (latest.current = props));
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(waiting.current), []);

  const [taps] = useState(() => {
    const stop = () => {
      clearTimeout(waiting.current);
      waiting.current = undefined;
    };
    const wait = () => {
      stop();
      waiting.current = setTimeout(() => {
        stop();
        latest.current.onPress?.();
      }, doubleTap);
    };
    return {
      /**
       * Called when a touch begins. Restarts the wait for the second tap, because the touch can last longer than the
       * rest of the wait.
       */
      begin: () => waiting.current && wait(),
      end() {
        const { onPress, onDoublePress } = latest.current;
        if (!onDoublePress) onPress?.();
        else if (!waiting.current) wait();
        else {
          stop();
          onDoublePress();
        }
      },
    };
  });
  return taps;
}
