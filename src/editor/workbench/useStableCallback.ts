import { useCallback, useLayoutEffect, useRef, useState } from 'react';

/**
 * Returns a function that stays the same for the lifetime of a component and always calls the callback of the latest
 * render.
 */
export function useStableCallback<Args extends unknown[], Result>(callback: (...args: Args) => Result) {
  const latest = useRef(callback);
  useLayoutEffect(() => void (latest.current = callback));
  return useCallback((...args: Args) => latest.current(...args), []);
}

type Callbacks = Record<string, (...args: any[]) => unknown>;

/**
 * Like `useStableCallback` for several callbacks. Uses only one hook for all of them, which saves memory on pages with
 * dozens of components.
 */
export function useStableCallbacks<Named extends Callbacks>(callbacks: Named): Named {
  const call = useStableCallback((name: string, args: unknown[]) => callbacks[name](...args));
  const [stable] = useState(() =>
    Object.fromEntries(Object.keys(callbacks).map((name) => [name, (...args: unknown[]) => call(name, args)])),
  );
  return stable as Named;
}
