import { useEffect, useState } from 'react';

/**
 * Returns whether the user has seen a video for some seconds. Until then, only a few seconds of it are loaded in
 * advance, because users leave many videos of a feed after a glance.
 */
export function useWatched(isShown: boolean): boolean {
  const [isWatched, setWatched] = useState(false);
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => setWatched(true), 3000);
    return () => {
      clearTimeout(timer);
      setWatched(false);
    };
  }, [isShown]);
  return isWatched;
}
