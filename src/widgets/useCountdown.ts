import { useEffect, useState } from 'react';

import { elapsed } from '@/platform/clock';

const fromNow = (seconds: number) => elapsed() + seconds * 1000;

/**
 * Returns the remaining seconds of a countdown, and a function that restarts it. The seconds are calculated from the
 * clock, so they are still right when the user returns from another app, for example after reading an SMS.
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
