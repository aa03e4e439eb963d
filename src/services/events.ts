/**
 * The app-wide event bus. Parts of the app that don't call each other meet here: a sign-in on one
 * screen reloads the feeds, an overlay asked for anywhere is drawn by the one modal host.
 *
 * A listener is added when its owner mounts and removed, the same function, when it unmounts.
 */

import type { FontRecord } from '@/api/fonts';
import type { NoticeRecord } from '@/api/notices';
import type { LoginRecord, UserRecord } from '@/api/people';

import type { RealtimeConversation } from './chat/realtime';
import type { Overlay } from './Siblings';

type NoArgs = [];

/** Events by name, with their arguments. Records of a higher folder stand there, added to these in the same way as routes. */
export interface AppEvents {
  // signing in and out
  'user-login': [user: Pick<LoginRecord, 'chatId'> | 'register'];
  'startup-user-login': NoArgs;
  'user-logout': NoArgs;
  /** A request was refused. `isSure`: because the sign-in has ended; otherwise that is one reason among others. */
  'sign-in-refused': [isSure: boolean];
  'user-logout-click': NoArgs;
  'user-follow': NoArgs;
  /** What somebody has said is to be seen no more. */
  'user-blocked': NoArgs;
  /** Somebody's works may be seen again. */
  'user-unblocked': NoArgs;

  // the app itself
  'on-app-state': [state: 'background' | 'active'];
  'on-modal-shown': [change: { component: Overlay } | { destroy: true; last?: true }];
  'orientation-changed': [orientation: 'LANDSCAPE' | 'PORTRAIT'];
  /** Something on the screen was touched other than its message bar. */
  'hide-keyboard': NoArgs;
  'refreshable-view-event': [name: 'refreshing-status', isRefreshing: boolean];

  // chat and notices
  'conversations-update': NoArgs;
  'unread-messages-count-update': [conversations: RealtimeConversation[]];
  /** Something has happened that wasn't told: there was no line for a while, or what one was told of is gone. */
  'news-missed': NoArgs;
  /**
   * The unread notices are to be counted again. With a name one has just come: a new follower, a mention, an answer
   * to feedback. True: some were read or deleted. Without either a screen only wants to be sure.
   */
  'on-system-notification': [event?: string | true];
  // Of somebody's works, as the push socket tells them. A work that goes here is told by 'works-deleted'.
  'works-like': [news: NoticeRecord];
  'works-comment': [news: NoticeRecord];
  'new-works-v2': [news: NoticeRecord];
  'works-delete': [news: NoticeRecord];
  /** A tip has arrived, of the user or for them. */
  'works-tip': [worksId?: number];

  // works and the feed
  /** The home tab's bar was tapped twice: the list in front refreshes and shows its top. */
  'discover-go-top': NoArgs;
  /** Somebody scrolls back a long way in a hurry. */
  'show-double-go-top-tip': NoArgs;
  /** The user has published a work; without a word of it, one for everybody. */
  'publish-works': [works?: { public?: boolean }];
  /** A work is gone, or its author blocked: lists take it away. `byOthers`: the user doesn't know yet. */
  'works-deleted': [works: { id: number; byOthers?: boolean }];
  'index-explore-notification': ['mood-wall', unread: boolean];

  // picture talks
  /** A text has other counts now, or the user's like. */
  'vellumora-works-update': [id: number, fields: { hasLiked?: boolean; likes?: number; comments?: number }];
  'vellumora-works-deleted': [id: number];
  /** Somebody has said something about this text, to its author or in answer to the user. */
  'talk-comment': [textId: number];

  // the mood wall
  /** The user has written a mood of this kind. */
  'mood-wall-published': [kind: number];
  /** Somebody feels the same as the user, or has said something to a mood. */
  'mood-wall-news': [moodId: number];

  // making pictures
  'explore-show-camera': NoArgs;
  'present-video': NoArgs;
  'watermark-update': NoArgs;
  /** The user has written or changed a sentence of their own. */
  'user-words-updated': NoArgs;
  'favorite-sentence-added': NoArgs;

  /** The user doesn't keep a work, a sentence or a photo any more. In lists of favourites it stays in sight. */
  'favorite-removed': NoArgs;

  // the photo editor
  'pe-elements-recent-update': NoArgs;

  // families: a fixed beginning and an id
  [userUpdate: `user-update-${string | number}`]: [user: UserRecord];
  [viewable: `works-item-viewable-${string | number}`]: [viewable: boolean, list: string];
  [scroll: `works-list-scroll-${string}`]: [offset: number | 'stop-video'];
  [font: `font-downloaded-${string | number}`]: [font: FontRecord];
}

export type AppEventName = keyof AppEvents;
export type AppEventHandler<Name extends AppEventName> = (...args: AppEvents[Name]) => void;

type Handler = (...args: any[]) => void;

export class AppEventBus {
  private handlers = new Map<string, Handler[]>();
  private maxListeners = 10;

  /** More listeners than this of one event are reported in the debug log; none is refused. */
  setMaxListeners(count: number): void {
    this.maxListeners = count;
  }

  addListener<Name extends AppEventName>(name: Name, handler: AppEventHandler<Name>): void {
    const handlers = [...(this.handlers.get(name) ?? []), handler as Handler];
    this.handlers.set(name, handlers);
    if (handlers.length > this.maxListeners) {
      console.log(`${handlers.length} listeners of "${name}"`);
    }
  }

  /** Removes one registration of this very function. */
  removeListener<Name extends AppEventName>(name: Name, handler: AppEventHandler<Name>): void {
    const handlers = this.handlers.get(name) ?? [];
    const place = handlers.indexOf(handler as Handler);
    if (place < 0) return;
    const rest = handlers.filter((_, index) => index !== place);
    if (rest.length > 0) this.handlers.set(name, rest);
    else this.handlers.delete(name);
  }

  /** Calls every listener now, in the order of registration. */
  emit<Name extends AppEventName>(name: Name, ...args: AppEvents[Name]): void {
    for (const handler of this.handlers.get(name) ?? []) handler(...args);
  }
}
