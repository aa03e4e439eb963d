import { useEffect, useLayoutEffect, useRef, useState } from 'react';

import { doubleTap } from './tapLimits';
import type { TapTargetProps } from './TapTarget.types';

/**
 * Tells two taps from one, which waits until a second is ruled out. Phones could do it, but a recogniser that waits loses
 * its tap to any around it.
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
      /** A finger comes down, and may need its time. */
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
