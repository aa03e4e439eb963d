import * as SecureStore from 'expo-secure-store';

import type { SecretStore } from './contracts';
import { queue } from './promises';

const inOrder = queue();

/**
 * Converts a key to one that the phone's secure store accepts: it allows only letters, digits, ".", "-" and "_". Other
 * characters are replaced by their code between underscores.
 */
const storeKey = (key: string) =>
  key.replace(/[^A-Za-z0-9.-]/g, (character) => `_${character.charCodeAt(0).toString(16)}_`);

export const secrets: SecretStore = {
  getItem: (key) => inOrder(() => SecureStore.getItemAsync(storeKey(key))),
  setItem: (key, value) => inOrder(() => SecureStore.setItemAsync(storeKey(key), value)),
  setNow(key, value) {
    try {
      // Android (`commit`) and iOS (`SecItemAdd`) have written the value when this function returns.
      SecureStore.setItem(storeKey(key), value);
    } catch {
      // Some phones lose the key with which the values are encrypted.
    }
  },
  removeItem: (key) => inOrder(() => SecureStore.deleteItemAsync(storeKey(key))),
};
