import { useEffect, useState } from 'react';

import { Settings } from '@/services/Settings';

/** A choice that the next visit finds again. Undefined until it has been read. */
export function useKept<Value>(name: string, first: Value): [Value | undefined, (value: Value) => void] {
  const [value, setValue] = useState<Value>();
  useEffect(() => {
    const take = (stored: Value | null) => setValue((chosen) => chosen ?? stored ?? first);
    Settings.getItem<Value>(name).then(take, () => take(null));
    // The first value is the same in every drawing.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [name]);
  function keep(chosen: Value) {
    setValue(chosen);
    Settings.setItem(name, chosen).catch(() => undefined);
  }
  return [value, keep];
}
