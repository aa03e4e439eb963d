/** For records that are plain JSON. */

export function deepCopy<Value>(record: Value): Value {
  return record === undefined ? record : JSON.parse(JSON.stringify(record));
}

/** Whether two records say the same. An entry that is undefined counts as missing. */
export function isSame(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (!one || !other || typeof one !== 'object' || typeof other !== 'object') return false;
  const [first, second] = [one, other] as Record<string, unknown>[];
  return Object.keys({ ...first, ...second }).every((key) => isSame(first[key], second[key]));
}

/** Makes a shared record safe: who changes it without a copy of his own gets an error at once. */
export function deepFreeze<Value>(record: Value): Value {
  if (record && typeof record === 'object') {
    Object.freeze(record);
    Object.values(record).forEach(deepFreeze);
  }
  return record;
}

/** An entry by a name that came from outside, which may also be one that every object has. */
export const entryOf = <Value>(record: Record<string, Value> | undefined, name: string): Value | undefined =>
  record && Object.hasOwn(record, name) ? record[name] : undefined;
