/**
 * When a browser closes a page, it doesn't wait for writes to IndexedDB. While the page is hidden, values that are
 * still being written are therefore also copied to the tab's session storage, which is synchronous. After a reload, the
 * app finds there what wasn't written.
 */
import { appState } from '@/platform/appState';
import { tabs } from '@/platform/tabs';

/** The values that are being written, by name, the oldest first. */
const underWay = new Map<string, Set<unknown>>();
const noted = new Set<string>();

function note(values: Set<unknown>, name: string): void {
  if (values.size === 0) return;
  tabs.keep(name, JSON.stringify([...values]));
  noted.add(name);
}

appState.onChange((state) => state === 'background' && underWay.forEach(note));

export async function storeNoted<Result>(name: string, value: unknown, store: () => Promise<Result>): Promise<Result> {
  const values = underWay.get(name) ?? new Set();
  underWay.set(name, values.add(value));
  if (appState.current() === 'background') note(values, name);
  try {
    return await store();
  } finally {
    values.delete(value);
    if (values.size === 0 && noted.delete(name)) tabs.forget(name);
  }
}

/**
 * Returns and removes the values that weren't written before the page closed. The caller must store them, in this
 * order.
 */
export function takeNoted<Value>(name: string): Value[] {
  const left = tabs.kept(name);
  tabs.forget(name);
  return left ? JSON.parse(left) : [];
}
