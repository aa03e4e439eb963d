import { useEffect, useEffectEvent, useRef } from 'react';

import type { WorksRecord } from '@/api/works';
import { useAppEvent } from '@/kit/useAppEvent';
import { Works } from '@/models/Works';
import { Config } from '@/services/Config';

import type { FeedList } from '../list/FeedList';
import { isItem, takeRows } from '../list/feedRows';
import { latestKey } from '../signOuts';

interface Settings {
  feed: FeedList;
  list: FeedList['list'];
  isFocused: boolean;
  isAtTop: () => boolean;
  /** Called to show or hide the dot on the tab of the follows feed. */
  onNews?: (hasNews: boolean) => void;
}

/**
 * Notifies the user of new works by followed users. At the top of the list, new works appear immediately. Further down,
 * they wait until the user scrolls back to the top and the list calls `showWaiting`.
 */
export function useFollowsNews({ feed, list, isFocused, isAtTop, onNews }: Settings) {
  const dot = useRef<ReturnType<typeof setTimeout>>(undefined);
  const tell = (hasNews: boolean, delay = 0) => {
    clearTimeout(dot.current);
    if (delay > 0) dot.current = setTimeout(() => onNews?.(hasNews), delay);
    else onNews?.(hasNews);
  };
  useEffect(() => () => clearTimeout(dot.current), []);

  const newest = () =>
    Math.max(0, ...list.items.map((row) => (isItem(row) ? 0 : (Works.getWorksItem(row.id, false)?.create_at ?? 0))));

  const follow = useEffectEvent(async () => {
    const latest = newest();
    if (latest === 0) {
      tell(false);
      return;
    }
    if (isFocused) {
      await Config.setItem(latestKey, latest).catch(() => undefined);
      if (isAtTop()) tell(false, 3000);
    } else {
      const seen = await Config.getItem<number>(latestKey).catch(() => null);
      if (seen && latest > seen) tell(true);
    }
  });
  useEffect(() => void follow(), [list.page, list.items, isFocused]);

  function showWaiting() {
    if (feed.showWaiting() && isFocused) tell(false, 3000);
  }

  /** Adds the new works of a response to the feed, the newest on top. */
  async function announce(request: Promise<WorksRecord[]>) {
    const userId = User.user_id;
    const works = await request.catch(() => []);
    if (works.length === 0 || !User.isLogin || User.user_id !== userId) return;
    for (const row of takeRows(works, true).reverse()) feed.announce(row);
    tell(true);
    if (isAtTop()) showWaiting();
  }
  useAppEvent('new-works-v2', ({ message }) => {
    if (message?.works) void announce(Works.getWorks(message.works.id, false).then((works) => [works]));
  });
  useAppEvent('news-missed', () => {
    const known = newest();
    const isNew = (works: WorksRecord) => !works.type && (works.create_at ?? 0) > known;
    if (known > 0)
      void announce(Works.getWorksList({ page: 1, filter: 'follows' }).then(({ works }) => works.filter(isNew)));
  });

  return {
    showWaiting,
    remove: (id: number) => {
      if (feed.remove(id)) tell(false, 1000);
    },
    /** Hides the dot after the user has refreshed the feed. */
    calm: () => tell(false, 1000),
  };
}
