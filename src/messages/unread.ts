/**
 * Counts the unread messages and notices. The tab, the buttons and the rows all show these counts, so they never
 * differ.
 */
import { useSyncExternalStore } from 'react';

import type { UnreadNotices } from '@/api/notices';
import { ask } from '@/models/ask';
import type { RealtimeConversation } from '@/services/chat/realtime';
import { API } from '@/services/endpoints';

interface Unread {
  notices: UnreadNotices;
  /** The conversations by id. Each has the number of its unread messages. */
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
/** The id of the user whose notices were counted last. */
let countedFor = 0;

/** Requests the numbers of unread notices. If the request fails, the previous numbers stay. */
async function countNotices(): Promise<void> {
  if (!User.isLogin) return;
  const count = ++lastCount;
  const { userid } = User;
  try {
    const notices = await ask(API.messages.getUnReadCount, { systemOnly: false });
    if (count !== lastCount) return;
    countedFor = userid;
    set({ notices });
  } catch {
    // If the request fails, the notices are counted again with the next event.
  }
}

/** Returns the number of all unread messages and notices. Messages from blocked users don't count. */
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

/** Updates the total number, because a user may have been blocked. */
const countAgain = () => set({});

function forget(): void {
  lastCount++;
  set(nothing);
}

/** After these events, the notices are counted again. */
const changes = [
  'user-login',
  'news-missed',
  'on-system-notification',
  'works-like',
  'works-comment',
  'user-blocked',
  'user-unblocked',
] as const;

/** Adds or removes the listeners for all events that change the counts. */
function listen(way: 'addListener' | 'removeListener'): void {
  for (const name of changes) EventEmitter[way](name, recount);
  EventEmitter[way]('unread-messages-count-update', countMessages);
  EventEmitter[way]('conversations-update', countAgain);
  EventEmitter[way]('user-logout', forget);
}

let first: ReturnType<typeof setTimeout> | undefined;

/** Keeps the counts up to date as long as any view shows one of them. In the pro edition, no view does. */
function watch(watcher: () => void) {
  if (watchers.size === 0) {
    listen('addListener');
    // Messages may have arrived meanwhile, and the user may have signed out or changed.
    const isSameUser = User.isLogin && User.userid === countedFor;
    unread = { ...nothing, notices: isSameUser ? unread.notices : nothing.notices };
    if (User.isLogin) countMessages([...(IMClient.IMClient?.conversations.values() ?? [])]);
    // The delay lets the first screen of the app load first.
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
