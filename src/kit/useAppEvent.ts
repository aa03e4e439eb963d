import { useEffect, useEffectEvent } from 'react';

import type { AppEventHandler, AppEventName } from '@/services/events';

/**
 * Listens to an event of the app's event bus while the component is mounted. `handler` can be a new function in each
 * render.
 */
export function useAppEvent<Name extends AppEventName>(name: Name, handler: AppEventHandler<Name>): void {
  const answer = useEffectEvent(handler);
  useEffect(() => {
    const listener: AppEventHandler<Name> = (...args) => answer(...args);
    EventEmitter.addListener(name, listener);
    return () => EventEmitter.removeListener(name, listener);
  }, [name]);
}
