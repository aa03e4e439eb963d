import { useState } from 'react';

/**
 * What a control shows: the record's value, and its own only while a finger is on it. Its own goes as soon as
 * the record has another value, be it the control's, that of an undo, or of another control.
 */
export function useShownValue<Value>(value: Value) {
  const [shown, setShown] = useState({ given: value, own: value });
  if (!Object.is(shown.given, value)) setShown({ given: value, own: value });
  return [shown.own, (own: Value) => setShown({ given: value, own })] as const;
}
