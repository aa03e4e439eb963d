import { loadAsync } from 'expo-font';

import type { FontLoader } from './contracts';

const families = new Set<string>();

export const fontLoader: FontLoader = {
  async register(name, path) {
    if (!families.has(name)) await loadAsync({ [name]: path.startsWith('/') ? `file://${path}` : path });
    families.add(name);
    return name;
  },
};
