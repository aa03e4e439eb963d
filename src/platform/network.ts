import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

import type { Network } from './contracts';

const listeners = new Set<(isConnected: boolean) => void>();
let isWatched = false;

/**
 * Listens to the network once for the whole app, and reports only real changes. iOS would report the current state
 * whenever a first listener is added, and Android every change of the signal strength.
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
