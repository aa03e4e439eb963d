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

/**
 * Loads the number of moods on the wall and the user's unread likes and comments. Repeats the request regularly while
 * the wall is visible.
 */
export function useStatistics(): MoodStatistics {
  const [statistics, setStatistics] = useState(nothing);
  const isFirst = useRef(true);
  function ask() {
    // Without a connection, only the first request shows an error.
    const alertOnError = isFirst.current;
    isFirst.current = false;
    post({ url: API.moodWall.statistics, alertOnError }).then(
      ({ result }) => setStatistics(result),
      () => undefined,
    );
  }
  // Loads the numbers whenever the wall becomes visible, also when the user comes back after reading new comments.
  useFocus(() => {
    ask();
    const timer = setInterval(ask, INTERVAL);
    return () => clearInterval(timer);
  });
  useAppEvent('mood-wall-news', ask);
  return statistics;
}
