import { answer, onStore } from './browserDatabase.web';
import type { KeyValueStore } from './contracts';

export const keyValue: KeyValueStore = {
  getItem: (key) => onStore('keyValue', 'readonly', async (store) => (await answer(store.get(key))) ?? null),
  async setItem(key, value) {
    await onStore('keyValue', 'readwrite', (store) => answer(store.put(value, key)));
  },
  removeItem: (key) => onStore('keyValue', 'readwrite', (store) => answer(store.delete(key))),
  getAllKeys: () => onStore('keyValue', 'readonly', async (store) => (await answer(store.getAllKeys())).map(String)),
};
