/**
 * Stores values as JSON strings in the key-value store. Operations on the same key run in order, so a read sees all
 * earlier writes, and the last write wins.
 *
 * Change a stored list or record with `update`, never with `get` and `set`: a change that happens between the two would
 * be lost.
 */
import { keyValue } from '@/platform/keyValue';
import { inTurn } from '@/platform/promises';
import { tabs } from '@/platform/tabs';

async function read<Value>(key: string): Promise<Value | null> {
  const text = await keyValue.getItem(key);
  return text ? JSON.parse(text) : null;
}

const write = (key: string, value: unknown) => keyValue.setItem(key, JSON.stringify(value));

export const jsonStore = {
  /** Resolves with null if the key has no value. Rejects if the store fails or the value isn't valid JSON. */
  get: <Value>(key: string) => inTurn(key, () => read<Value>(key)),

  set: (key: string, value: unknown) => inTurn(key, () => write(key, value)),

  remove: (key: string) => inTurn(key, () => keyValue.removeItem(key)),

  /**
   * Reads, changes and writes a value as one operation, and resolves with the new value. If reading fails, nothing is
   * written, so that a value that can't be read now isn't overwritten.
   */
  update: <Value>(key: string, change: (stored: Value | null) => Value) =>
    inTurn(key, () =>
      tabs.exclusively(key, async () => {
        const changed = change(await read<Value>(key));
        await write(key, changed);
        return changed;
      }),
    ),
};
