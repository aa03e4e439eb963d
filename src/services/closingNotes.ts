/**
 * A browser that closes a page doesn't wait for its database. What is stored while the page is hidden is therefore noted
 * in the tab besides, where that takes no time, until the database has it. A reload finds what was left.
 */
import { appState } from '@/platform/appState';
import { tabs } from '@/platform/tabs';

export async function storeNoted(name: string, value: unknown, store: () => Promise<unknown>): Promise<void> {
  const mayClose = appState.current() === 'background';
  if (mayClose) tabs.keep(name, JSON.stringify(value));
  await store();
  if (mayClose) tabs.forget(name);
}

/** Whoever takes it stores it. */
export function takeNoted<Value>(name: string): Value | undefined {
  const note = tabs.kept(name);
  tabs.forget(name);
  return note ? JSON.parse(note) : undefined;
}
