/** For records that are plain JSON. */

export function deepCopy<Value>(record: Value): Value {
  return record === undefined ? record : JSON.parse(JSON.stringify(record));
}

/** Makes a shared record safe: who changes it without a copy of his own gets an error at once. */
export function deepFreeze<Value>(record: Value): Value {
  if (record && typeof record === 'object') {
    Object.freeze(record);
    Object.values(record).forEach(deepFreeze);
  }
  return record;
}
