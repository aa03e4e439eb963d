import { useCallback, useLayoutEffect, useRef } from 'react';

/** One function for the life of a component that always does what the newest drawing would do. */
export function useStableCallback<Args extends unknown[], Result>(callback: (...args: Args) => Result) {
  const latest = useRef(callback);
  useLayoutEffect(() => void (latest.current = callback));
  return useCallback((...args: Args) => latest.current(...args), []);
}
