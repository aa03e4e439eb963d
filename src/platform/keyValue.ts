import AsyncStorage from '@react-native-async-storage/async-storage';

import type { KeyValueStore } from './contracts';
import { inStoreOrder } from './storeQueue';
import { system } from './system';

/**
 * The number of characters per row. Android can't read rows of 2 MB, so longer strings, such as a full draft box, are
 * split into several rows. A character takes up to three bytes.
 */
const longest = system.os === 'android' ? 500_000 : Infinity;

const rowOf = (key: string, index: number) => (index === 0 ? key : `${key} (row ${index})`);
const isFurtherRow = (name: string) => / \(row \d+\)$/.test(name);

/** The prefix of a stored string that is split into several rows. It contains the number of rows. */
const head = /^in (\d+) rows:/;

/** The number of rows of each string, as of the last read or write. */
const counts = new Map<string, number>();

function cut(text: string): string[] {
  const parts: string[] = [];
  for (let start = 0; start < text.length;) {
    let end = start + longest;
    // Doesn't split an emoji (a surrogate pair), because storage can't hold half of one.
    if (/[\ud800-\udbff]/.test(text[end - 1])) end++;
    parts.push(text.slice(start, end));
    start = end;
  }
  return parts;
}

async function read(key: string): Promise<string | null> {
  const text = await AsyncStorage.getItem(key);
  const count = Number(head.exec(text ?? '')?.[1] ?? 1);
  counts.set(key, count);
  if (count === 1) return text;
  const further = Array.from({ length: count - 1 }, (_, index) => AsyncStorage.getItem(rowOf(key, index + 1)));
  return text!.replace(head, '') + (await Promise.all(further)).join('');
}

/** Deletes the rows in storage that a string occupied before and no longer needs. */
async function removeRows(key: string, from: number): Promise<void> {
  const count = counts.get(key) ?? 1;
  const left = Array.from({ length: Math.max(count - from, 0) }, (_, index) => rowOf(key, from + index));
  if (left.length > 0) await AsyncStorage.multiRemove(left);
  counts.delete(key);
}

async function write(key: string, text: string): Promise<void> {
  if (text.length <= longest) {
    await AsyncStorage.setItem(key, text);
    return removeRows(key, 1);
  }
  const parts = cut(text);
  parts[0] = `in ${parts.length} rows:${parts[0]}`;
  // `multiSet` writes either all rows or none.
  await AsyncStorage.multiSet(parts.map((part, index) => [rowOf(key, index), part]));
  await removeRows(key, parts.length);
  counts.set(key, parts.length);
}

export const keyValue: KeyValueStore = {
  getItem: (key) => inStoreOrder(() => read(key)),
  setItem: (key, value) => inStoreOrder(() => write(key, value)),
  removeItem: (key) =>
    inStoreOrder(async () => {
      await read(key).catch(() => undefined);
      await removeRows(key, 0);
    }),
  getAllKeys: () => inStoreOrder(async () => (await AsyncStorage.getAllKeys()).filter((key) => !isFurtherRow(key))),
};
