import { useEffect, useState } from 'react';

/** The value once it has stayed the same for so many milliseconds; before that, the one that did so last. */
export function useLate<Value>(value: Value, delay: number): Value | undefined {
  const [late, setLate] = useState<Value>();
  useEffect(() => {
    const timer = setTimeout(() => setLate(value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);
  return late;
}
