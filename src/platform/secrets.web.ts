import type { SecretStore } from './contracts';
import { keyValue } from './keyValue';

/**
 * The key of a secret in the app's normal storage. Browsers have no storage that the page can read but the user can't.
 */
const storeKey = (key: string) => `secret:${key}`;

/** Runs `step` with the browser's synchronous storage. Returns null if the user has disabled it. */
function withLocalStorage<Result>(step: (storage: Storage) => Result): Result | null {
  try {
    return step(localStorage);
  } catch {
    return null;
  }
}

export const secrets: SecretStore = {
  getItem: async (key) =>
    withLocalStorage((storage) => storage.getItem(storeKey(key))) ?? (await keyValue.getItem(storeKey(key))),
  setItem: (key, value) => keyValue.setItem(storeKey(key), value),
  // When a page closes, the browser doesn't finish writes to the database of `keyValue`.
  setNow: (key, value) => void withLocalStorage((storage) => storage.setItem(storeKey(key), value)),
  removeItem(key) {
    withLocalStorage((storage) => storage.removeItem(storeKey(key)));
    return keyValue.removeItem(storeKey(key));
  },
};
