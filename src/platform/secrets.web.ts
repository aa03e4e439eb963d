import type { SecretStore } from './contracts';
import { keyValue } from './keyValue';

/**
 * The key of a secret in the app's normal storage. Browsers have no storage that the page can read but the user can't.
 */
const storeKey = (key: string) => `secret:${key}`;

export const secrets: SecretStore = {
  getItem: (key) => keyValue.getItem(storeKey(key)),
  setItem: (key, value) => keyValue.setItem(storeKey(key), value),
  removeItem: (key) => keyValue.removeItem(storeKey(key)),
};
