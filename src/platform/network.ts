import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

import type { Network } from './contracts';

export const network: Network = {
  isConnected: async () => (await getNetworkStateAsync()).isConnected !== false,
  onChange(listener) {
    const subscription = addNetworkStateListener(({ isConnected }) => listener(isConnected !== false));
    return () => subscription.remove();
  },
};
