/** Functions for plain JSON records. */

export function deepCopy<Value>(record: Value): Value {
  return record === undefined ? record : JSON.parse(JSON.stringify(record));
}

/** Whether two records have the same contents. An undefined value counts as missing. */
export function isSame(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (!one || !other || typeof one !== 'object' || typeof other !== 'object') return false;
  const [first, second] = [one, other] as Record<string, unknown>[];
  return Object.keys({ ...first, ...second }).every((key) => isSame(first[key], second[key]));
}

/** Freezes a shared record, so that code that changes the record without copying it gets an error immediately. */
export function deepFreeze<Value>(record: Value): Value {
  if (record && typeof record === 'object') {
    Object.freeze(record);
    Object.values(record).forEach(deepFreeze);
  }
  return record;
}

/**
 * Returns a value by a name that comes from outside. Names that every object inherits, such as `constructor`, return
 * undefined.
 */
export const entryOf = <Value>(record: Record<string, Value> | undefined, name: string): Value | undefined =>
  record && Object.hasOwn(record, name) ? record[name] : undefined;
