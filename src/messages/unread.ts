/** What is unread, in all conversations and notices: the one count that the tab, the buttons and the rows show. */
import { useSyncExternalStore } from 'react';

import type { UnreadNotices } from '@/api/notices';
import { ask } from '@/models/ask';
import type { RealtimeConversation } from '@/services/chat/realtime';
import { API } from '@/services/endpoints';

interface Unread {
  notices: UnreadNotices;
  /** The conversations that were counted, by id. Each knows how much in it is unread. */
  conversations: Readonly<Record<string, RealtimeConversation>>;
}

const nothing: Unread = {
  notices: { count: 0, systems: 0, likes: 0, comments: 0, followeds: 0, mentions: 0 },
  conversations: {},
};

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
    const notices = await ask(API.messages.getUnReadCount, { systemOnly: false });
    if (count === lastCount) set({ notices });
  } catch {
    // The next event counts again.
  }
}

/** What blocked people have said doesn't count. */
function countAll({ notices, conversations }: Unread): number {
  const { systems, likes, comments, followeds, mentions } = notices;
  return Object.values(conversations)
    .filter((conversation) => !IMClient.isBlacklist(conversation, User.blacklists ?? []))
    .reduce(
      (all, { unreadMessagesCount }) => all + unreadMessagesCount,
      systems + likes + comments + followeds + mentions,
    );
}

const recount = () => void countNotices();

function countMessages(changed: RealtimeConversation[]): void {
  const counted = changed.filter(({ system }) => !system).map((conversation) => [conversation.id, conversation]);
  set({ conversations: { ...unread.conversations, ...Object.fromEntries(counted) } });
}

/** Somebody may have been blocked. */
const countAgain = () => set({});

function forget(): void {
  lastCount++;
  set(nothing);
}

/** After these the notices are counted anew. */
const changes = [
  'user-login',
  'news-missed',
  'on-system-notification',
  'works-like',
  'works-comment',
  'user-blocked',
  'user-unblocked',
] as const;

/** To what changes the counts. */
function listen(way: 'addListener' | 'removeListener'): void {
  for (const name of changes) EventEmitter[way](name, recount);
  EventEmitter[way]('unread-messages-count-update', countMessages);
  EventEmitter[way]('conversations-update', countAgain);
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
