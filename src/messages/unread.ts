/** What is unread, in all conversations and notices: the one count that the tab, the buttons and the rows show. */
import { useSyncExternalStore } from 'react';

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

const recount = () => void countNotices();

function countMessages(conversations: RealtimeConversation[]): void {
  const counted = conversations.filter(
    (conversation) => !conversation.system && !IMClient.isBlacklist(conversation, User.blacklists ?? []),
  );
  const counts = counted.map(({ id, unreadMessagesCount }) => [id, unreadMessagesCount]);
  set({ messages: { ...unread.messages, ...Object.fromEntries(counts) } });
}

function forget(): void {
  lastCount++;
  set(nothing);
}

/** To what changes the counts. */
function listen(way: 'addListener' | 'removeListener'): void {
  for (const name of ['user-login', 'on-system-notification', 'works-like', 'works-comment'] as const) {
    EventEmitter[way](name, recount);
  }
  EventEmitter[way]('unread-messages-count-update', countMessages);
  EventEmitter[way]('user-logout', forget);
}

let first: ReturnType<typeof setTimeout> | undefined;

/** As long as any view shows a count, all of them are kept current. */
function watch(watcher: () => void) {
  if (watchers.size === 0) {
    listen('addListener');
    // The first page of the app goes first.
    first = setTimeout(recount, 2000);
  }
  watchers.add(watcher);
  return () => {
    watchers.delete(watcher);
    if (watchers.size > 0) return;
    clearTimeout(first);
    listen('removeListener');
  };
}

export const useUnreadNotices = () => useSyncExternalStore(watch, () => unread.notices);

export const useUnread = () => useSyncExternalStore(watch, () => countAll(unread));
