import { useEffect, useEffectEvent } from 'react';

import type { AppEventHandler, AppEventName } from '@/services/events';

/** Hears an event as long as the view is there. The handler may be a new one in each drawing. */
export function useAppEvent<Name extends AppEventName>(name: Name, handler: AppEventHandler<Name>): void {
  const answer = useEffectEvent(handler);
  useEffect(() => {
    const listener: AppEventHandler<Name> = (...args) => answer(...args);
    EventEmitter.addListener(name, listener);
    return () => EventEmitter.removeListener(name, listener);
  }, [name]);
}
