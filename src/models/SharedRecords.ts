import { useCallback, useSyncExternalStore } from 'react';

type Id = number | string;

/**
 * Records that many views show. They are never mutated: a change replaces the record and notifies only the views that
 * show it.
 */
export class SharedRecords<Value> {
  /** The keys are strings, because ids from links are strings, too. */
  private readonly records = new Map<string, Value>();
  private readonly viewers = new Map<string, Set<() => void>>();

  /**
   * Called on every change of a record, before the views are notified. Used by caches that are derived from the
   * records.
   */
  onChange = (_id: string): void => {};

  /** Called whenever a view subscribes to a record. */
  onWatch = (_id: string): void => {};

  get = (id: Id): Value | undefined => this.records.get(String(id));

  /** Stores a record, or removes it if `record` is undefined. */
  set(id: Id, record: Value | undefined): void {
    if (record === this.get(id)) return;
    if (record === undefined) this.records.delete(String(id));
    else this.records.set(String(id), Object.freeze(record));
    this.onChange(String(id));
    for (const tell of [...(this.viewers.get(String(id)) ?? [])]) tell();
  }

  ids = (): string[] => [...this.records.keys()];

  /** The ids of the records that views show at the moment. */
  watchedIds = (): string[] => [...this.viewers.keys()];

  /** Calls `tell` whenever the record with this id changes. Returns a function that unsubscribes. */
  watch(id: Id, tell: () => void): () => void {
    const viewers = this.viewers.get(String(id)) ?? new Set();
    this.viewers.set(String(id), viewers.add(tell));
    this.onWatch(String(id));
    return () => {
      viewers.delete(tell);
      if (viewers.size === 0) this.viewers.delete(String(id));
    };
  }
}

/** Returns the current record with this id, and re-renders the view when it changes. */
export function useShared<Value>(records: SharedRecords<Value>, id: Id): Value | undefined {
  const watch = useCallback((tell: () => void) => records.watch(id, tell), [records, id]);
  return useSyncExternalStore(watch, () => records.get(id));
}
