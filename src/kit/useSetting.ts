import { useEffect, useSyncExternalStore } from 'react';

import { Settings } from '@/services/Settings';

/** What was read or changed last, by key; null where nothing is stored. */
const known = new Map<string, unknown>();
const listeners = new Set<() => void>();

function keep(key: string, value: unknown) {
  known.set(key, value);
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * What somebody has set on this device, or `first`. Undefined until it has been read. A setting with `owner().userid`
 * in its key is that of the person who is signed in, any other one that of the device.
 */
export function useSetting<Value>(key: string, first: Value): Value | undefined {
  const value = useSyncExternalStore(subscribe, () => known.get(key)) as Value | null | undefined;
  const isKnown = value !== undefined;
  useEffect(() => {
    if (!isKnown)
      Settings.getItem(key)
        .catch(() => null)
        .then((stored) => known.has(key) || keep(key, stored));
  }, [key, isKnown]);
  return value === null ? first : value;
}

/** Lays a change over what is stored. Every view shows it at once, also when it can't be stored. */
export async function changeSetting<Value>(key: string, change: (before: Value | null) => Value): Promise<void> {
  const before = known.get(key) as Value | null | undefined;
  if (before !== undefined) keep(key, change(before));
  const stored = await Settings.updateItem<Value>(key, change).catch(() => change((known.get(key) ?? null) as Value));
  // What was shown at once may have changed again.
  if (before === undefined) keep(key, stored);
}
