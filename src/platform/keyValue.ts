import AsyncStorage from '@react-native-async-storage/async-storage';

import type { KeyValueStore } from './contracts';
import { queue } from './promises';

const inOrder = queue();

export const keyValue: KeyValueStore = {
  getItem: (key) => inOrder(() => AsyncStorage.getItem(key)),
  setItem: (key, value) => inOrder(() => AsyncStorage.setItem(key, value)),
  removeItem: (key) => inOrder(() => AsyncStorage.removeItem(key)),
  getAllKeys: () => inOrder(async () => [...(await AsyncStorage.getAllKeys())]),
};
