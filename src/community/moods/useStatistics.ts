import { useRef, useState } from 'react';

import type { MoodStatistics } from '@/api/moods';
import { useFocus } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { API } from '@/services/endpoints';

const INTERVAL = 5000;

const nothing: MoodStatistics = {
  mood_count: 0,
  participants: 0,
  not_read_likes_count: 0,
  not_read_comments_count: 0,
  not_read_count: 0,
};

/** How much there is on the wall, and what is new for the user. It keeps up by itself while the wall is in front. */
export function useStatistics(): MoodStatistics {
  const [statistics, setStatistics] = useState(nothing);
  const isFirst = useRef(true);
  function ask() {
    // Whoever has no line is told once.
    const alertOnError = isFirst.current;
    isFirst.current = false;
    post({ url: API.moodWall.statistics, alertOnError }).then(
      ({ result }) => setStatistics(result),
      () => undefined,
    );
  }
  // Also after the user has looked at what was new.
  useFocus(() => {
    ask();
    const timer = setInterval(ask, INTERVAL);
    return () => clearInterval(timer);
  });
  useAppEvent('mood-wall-news', ask);
  return statistics;
}
