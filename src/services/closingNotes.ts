/**
 * A browser that closes a page doesn't wait for its database. What is on its way there while the page is hidden is
 * therefore noted in the tab besides, where that takes no time. A reload finds what was left.
 */
import { appState } from '@/platform/appState';
import { tabs } from '@/platform/tabs';

/** What is being stored, by name, the oldest first. */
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

/** Whoever takes them stores them, in this order. */
export function takeNoted<Value>(name: string): Value[] {
  const left = tabs.kept(name);
  tabs.forget(name);
  return left ? JSON.parse(left) : [];
}
