import { useEffect, useState } from 'react';

/**
 * Returns the value after it hasn't changed for `delay` milliseconds. Until then, returns the previous stable value.
 */
export function useLate<Value>(value: Value, delay: number): Value | undefined {
  const [late, setLate] = useState<Value>();
  useEffect(() => {
    const timer = setTimeout(() => setLate(value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);
  return late;
}
