import { useEffect, useEffectEvent } from 'react';

import { network } from '@/platform/network';

/** Told when there is a network again. */
export function useNetworkReturn(onReturn: () => void): void {
  const tell = useEffectEvent(onReturn);
  useEffect(() => network.onChange((isConnected) => isConnected && tell()), []);
}
