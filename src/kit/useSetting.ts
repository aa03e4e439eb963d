import { useEffect, useSyncExternalStore } from 'react';

import { Settings } from '@/services/Settings';

/** The current value of each setting by its key, or null if no value is stored. */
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
 * Returns a user setting of this device, `first` if it was never changed, or undefined until it has been read from
 * local storage. A setting with `owner().userid` in its key belongs to the signed-in user, any other setting to the
 * device.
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

/** Returns a stored setting as views show it after their next render. It must be in use by a view (`useSetting`). */
export const currentSetting = (key: string): unknown => known.get(key);

/** Changes a setting, based on its stored value. All views show the change immediately, even if it can't be stored. */
export async function changeSetting<Value>(key: string, change: (before: Value | null) => Value): Promise<void> {
  const before = known.get(key) as Value | null | undefined;
  if (before !== undefined) keep(key, change(before));
  const stored = await Settings.updateItem<Value>(key, change).catch(() => change((known.get(key) ?? null) as Value));
  // If the previous value was known, the views already show the change, and perhaps a later one that `stored` doesn't
  // contain.
  if (before === undefined) keep(key, stored);
}
