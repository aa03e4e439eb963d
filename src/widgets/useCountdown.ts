import { useEffect, useState } from 'react';

import { elapsed } from '@/platform/clock';

const fromNow = (seconds: number) => elapsed() + seconds * 1000;

/**
 * Whole seconds that run down to 0, and how to start them anew. They follow the clock: somebody who
 * reads an SMS meanwhile finds the right number.
 */
export function useCountdown(firstSeconds = 0): [left: number, start: (seconds: number) => void] {
  const [left, setLeft] = useState(firstSeconds);
  const [end, setEnd] = useState(() => fromNow(firstSeconds));

  useEffect(() => {
    if (left <= 0) return;
    const step = () => setLeft(Math.max(0, Math.round((end - elapsed()) / 1000)));
    const timer = setTimeout(step, end - elapsed() - (left - 1) * 1000);
    return () => clearTimeout(timer);
  }, [left, end]);

  function start(seconds: number) {
    setLeft(seconds);
    setEnd(fromNow(seconds));
  }
  return [left, start];
}
