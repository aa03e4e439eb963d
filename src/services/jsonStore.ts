/**
 * Records in the key-value store, as JSON text by raw key. What is asked of one key happens in order,
 * so a read sees every write before it, and the last write is the one that stays.
 *
 * Change a stored list or record with `update`, never by a `get` and a `set`: between the two another
 * change could be lost.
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
  /** Null when there is nothing. Rejects when the store fails or the text is no JSON. */
  get: <Value>(key: string) => inTurn(key, () => read<Value>(key)),

  set: (key: string, value: unknown) => inTurn(key, () => write(key, value)),

  remove: (key: string) => inTurn(key, () => keyValue.removeItem(key)),

  /**
   * Reads, changes and writes as one step, and resolves with the new value. When the read fails nothing
   * is written, so that what is stored is never replaced by what could be read of it.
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
