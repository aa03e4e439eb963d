import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { RefreshMotion } from './RefreshMotion';

/**
 * The motion of one list. Lists tell each other when a screen's refresh ends, so that whoever loads
 * rows for several of them stops them all.
 */
export function useRefreshMotion(isRefreshing: boolean, onRefresh?: () => void): RefreshMotion {
  const [motion] = useState(() => new RefreshMotion());
  const refresh = useEffectEvent(() => onRefresh?.());
  useEffect(() => motion.start(() => refresh()), [motion]);

  const seen = useRef(false);
  useEffect(() => {
    if (isRefreshing === seen.current) return;
    seen.current = isRefreshing;
    EventEmitter.emit('refreshable-view-event', 'refreshing-status', isRefreshing);
  }, [isRefreshing]);

  useEffect(() => {
    const hear = (name: 'refreshing-status', value: unknown) => value === false && motion.finish();
    EventEmitter.addListener('refreshable-view-event', hear);
    return () => EventEmitter.removeListener('refreshable-view-event', hear);
  }, [motion]);
  return motion;
}
