import type { SecretStore } from './contracts';
import { keyValue } from './keyValue';

/** A browser has no store that the page can read and its user can't, so secrets lie beside the rest. */
const storeKey = (key: string) => `secret:${key}`;

export const secrets: SecretStore = {
  getItem: (key) => keyValue.getItem(storeKey(key)),
  setItem: (key, value) => keyValue.setItem(storeKey(key), value),
  removeItem: (key) => keyValue.removeItem(storeKey(key)),
};
