/** What is unread, in all conversations and notices: the one count that the tab, the buttons and the rows show. */
import { useEffect, useSyncExternalStore } from 'react';

import { useAppEvent } from '@/kit/useAppEvent';
import type { UnreadNotices } from '@/models/records';
import { API } from '@/services/endpoints';
import type { RealtimeConversation } from '@/services/chat/realtime';

interface Unread {
  notices: UnreadNotices;
  /** By conversation. */
  messages: Readonly<Record<string, number>>;
}

const nothing: Unread = { notices: { count: 0, systems: 0, likes: 0, comments: 0, followeds: 0, mentions: 0 }, messages: {} };

let unread = nothing;
const watchers = new Set<() => void>();

function set(change: Partial<Unread>): void {
  unread = { ...unread, ...change };
  for (const watcher of watchers) watcher();
}

function watch(watcher: () => void) {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}

let lastCount = 0;

/** Asks the service. A failure leaves the counts as they are. */
async function countNotices(): Promise<void> {
  if (!User.isLogin) return;
  const count = ++lastCount;
  try {
    const notices = await post({ url: API.messages.getUnReadCount, data: { systemOnly: false }, alertOnError: false });
    if (count === lastCount) set({ notices });
  } catch {
    // The next event counts again.
  }
}

function countAll({ notices, messages }: Unread): number {
  const { systems, likes, comments, followeds, mentions } = notices;
  return Object.values(messages).reduce((all, count) => all + count, systems + likes + comments + followeds + mentions);
}

export const useUnreadNotices = () => useSyncExternalStore(watch, () => unread.notices);

export const useUnread = () => useSyncExternalStore(watch, () => countAll(unread));

/** For the one view that is there as long as the app: it keeps the counts current. */
export function useUnreadCounting(): void {
  useEffect(() => {
    const first = setTimeout(countNotices, 2000);
    return () => clearTimeout(first);
  }, []);
  useAppEvent('user-login', () => void countNotices());
  useAppEvent('on-system-notification', () => void countNotices());
  useAppEvent('works-like', () => void countNotices());
  useAppEvent('works-comment', () => void countNotices());
  useAppEvent('unread-messages-count-update', (conversations: RealtimeConversation[]) => {
    const counted = conversations.filter(
      (conversation) => !conversation.system && !IMClient.isBlacklist(conversation, User.blacklists ?? []),
    );
    const counts = counted.map(({ id, unreadMessagesCount }) => [id, unreadMessagesCount]);
    set({ messages: { ...unread.messages, ...Object.fromEntries(counts) } });
  });
  useAppEvent('user-logout', () => {
    lastCount++;
    set(nothing);
  });
}
