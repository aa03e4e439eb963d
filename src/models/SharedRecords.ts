import { useCallback, useSyncExternalStore } from 'react';

type Id = number | string;

/**
 * Records that many views show. None is ever changed in place: a change puts another record in its place
 * and tells the views that show this one, and nobody else.
 */
export class SharedRecords<Value> {
  /** By id as text: an id out of a link is one, too. */
  private readonly records = new Map<string, Value>();
  private readonly viewers = new Map<string, Set<() => void>>();

  /** For records that are made from these: hears of every change, before the views do. */
  onChange = (_id: string): void => {};

  get = (id: Id): Value | undefined => this.records.get(String(id));

  /** Undefined takes the record away. */
  set(id: Id, record: Value | undefined): void {
    if (record === this.get(id)) return;
    if (record === undefined) this.records.delete(String(id));
    else this.records.set(String(id), Object.freeze(record));
    this.onChange(String(id));
    for (const tell of [...(this.viewers.get(String(id)) ?? [])]) tell();
  }

  ids = (): string[] => [...this.records.keys()];

  /** Answers how to stop it. */
  watch(id: Id, tell: () => void): () => void {
    const viewers = this.viewers.get(String(id)) ?? new Set();
    this.viewers.set(String(id), viewers.add(tell));
    return () => {
      viewers.delete(tell);
      if (viewers.size === 0) this.viewers.delete(String(id));
    };
  }
}

/** The record of this id as it is now; the view is drawn again when it changes. */
export function useShared<Value>(records: SharedRecords<Value>, id: Id): Value | undefined {
  const watch = useCallback((tell: () => void) => records.watch(id, tell), [records, id]);
  return useSyncExternalStore(watch, () => records.get(id));
}
