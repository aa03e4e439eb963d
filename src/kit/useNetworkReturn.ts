import { useEffect, useEffectEvent } from 'react';

import { network } from '@/platform/network';

/** Calls `onReturn` when the network is available again. */
export function useNetworkReturn(onReturn: () => void): void {
  const tell = useEffectEvent(onReturn);
  useEffect(() => network.onChange((isConnected) => isConnected && tell()), []);
}
