import { useCallback, useLayoutEffect, useRef, useState } from 'react';

/** One function for the life of a component that always does what the newest drawing would do. */
export function useStableCallback<Args extends unknown[], Result>(callback: (...args: Args) => Result) {
  const latest = useRef(callback);
  useLayoutEffect(() => void (latest.current = callback));
  return useCallback((...args: Args) => latest.current(...args), []);
}

type Callbacks = Record<string, (...args: any[]) => unknown>;

/** Several of them, which take no more room than one: a page has dozens of components. */
export function useStableCallbacks<Named extends Callbacks>(callbacks: Named): Named {
  const call = useStableCallback((name: string, args: unknown[]) => callbacks[name](...args));
  const [stable] = useState(() =>
    Object.fromEntries(Object.keys(callbacks).map((name) => [name, (...args: unknown[]) => call(name, args)])),
  );
  return stable as Named;
}
