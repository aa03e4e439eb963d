import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

import type { Network } from './contracts';

const listeners = new Set<(isConnected: boolean) => void>();
let isWatched = false;

/**
 * Once for the whole app, and only what has changed: whenever nobody was listening before, iPhones begin by telling how
 * things stand, and Android tells of every change of the signal.
 */
function watch() {
  if (isWatched) return;
  isWatched = true;
  let last = '';
  addNetworkStateListener(({ isConnected, type, isInternetReachable }) => {
    const state = `${isConnected} ${type} ${isInternetReachable}`;
    if (state === last) return;
    last = state;
    for (const tell of [...listeners]) tell(isConnected !== false);
  });
}

export const network: Network = {
  isConnected: async () => (await getNetworkStateAsync()).isConnected !== false,
  onChange(listener) {
    listeners.add(listener);
    watch();
    return () => void listeners.delete(listener);
  },
};
