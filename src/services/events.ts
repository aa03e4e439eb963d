/**
 * The app-wide event bus, for parts of the app that don't call each other. For example, a sign-in on one screen reloads
 * the feeds, and an overlay that any code shows is rendered by `ModalHost`.
 *
 * Components add a listener when they mount, and remove the same function when they unmount.
 */

import type { CommentRecord } from '@/api/comments';
import type { FontRecord } from '@/api/fonts';
import type { NoticeRecord } from '@/api/notices';
import type { LoginRecord, UserRecord } from '@/api/people';

import type { RealtimeConversation } from './chat/realtime';
import type { Overlay } from './Siblings';

type NoArgs = [];

/**
 * All events with their arguments. If an argument is a record of a folder that `services` can't import, that folder
 * adds the event to this interface with `declare module`, as screens do with routes.
 */
export interface AppEvents {
  // Events about signing in and out, and about following and blocking users
  'user-login': [user: Pick<LoginRecord, 'chatId'> | 'register'];
  'startup-user-login': NoArgs;
  'user-logout': NoArgs;
  /**
   * The service has refused a request. `isSure` is true if the reason is that the sign-in has ended. If false, this is
   * only one possible reason.
   */
  'sign-in-refused': [isSure: boolean];
  'user-logout-click': NoArgs;
  /** The signed-in user has followed or unfollowed these people. Absent if the app recommended them to a new user. */
  'user-follow': [userIds?: number[]];
  /** The user has blocked somebody, whose content must no longer be shown. */
  'user-blocked': NoArgs;
  /** The user has unblocked somebody, whose works may be shown again. */
  'user-unblocked': NoArgs;

  // Events about the app itself, its overlays and its keyboard
  'on-app-state': [state: 'background' | 'active'];
  'on-modal-shown': [change: { component: Overlay } | { destroy: true; last?: true }];
  'orientation-changed': [orientation: 'LANDSCAPE' | 'PORTRAIT'];
  /** The user has touched something other than the message bar, so the keyboard closes. */
  'hide-keyboard': NoArgs;
  /** The response to a text from this field has arrived. If the text couldn't be sent, the field gets it back. */
  'text-sent': [field: string];
  /** A page is visible again. Another page with the same field may have changed or sent its text. */
  'text-returned': [field: string];
  'refreshable-view-event': [name: 'refreshing-status', isRefreshing: boolean];

  // Events about chat and notices
  'conversations-update': NoArgs;
  'unread-messages-count-update': [conversations: RealtimeConversation[]];
  /**
   * Notifications may have been missed because the push socket was disconnected for a while, or unread notices have
   * been deleted. Visible data may be outdated.
   */
  'news-missed': NoArgs;
  /**
   * The number of unread notices must be loaded again. A string is the type of a notice that has just arrived: a new
   * follower, a mention, a reply to feedback. True means that notices were read or deleted. Without an argument, a
   * screen only wants to be up to date.
   */
  'on-system-notification': [event?: string | true];
  // Notices about works, which the push socket receives. Views listen to 'works-deleted' to learn of deleted works.
  'works-like': [news: NoticeRecord];
  'works-comment': [news: NoticeRecord];
  'new-works-v2': [news: NoticeRecord];
  'works-delete': [news: NoticeRecord];
  /** The user has tipped a work, or somebody has tipped one of the user's works. */
  'works-tip': [worksId?: number];

  // Events about works and the feed
  /**
   * The user has double-tapped the navigation bar of the home tab: the visible list refreshes and scrolls to the top.
   */
  'discover-go-top': NoArgs;
  /** The user is quickly scrolling back a long way, so a hint explains the double tap that scrolls to the top. */
  'show-double-go-top-tip': NoArgs;
  /** The user has published a work. Without an argument, the work is public. */
  'publish-works': [works?: { public?: boolean }];
  /**
   * A work was deleted or its author blocked, so lists remove it. `byOthers` is true if somebody else deleted the work
   * and the user doesn't know yet.
   */
  'works-deleted': [works: { id: number; byOthers?: boolean }];
  'index-explore-notification': ['mood-wall', unread: boolean];

  /**
   * The user has written a comment on this subject, such as "works 7". `list` is the one that already contains it. The
   * record is undefined if the server hasn't returned it.
   */
  'comment-written': [subject: string, list: object, comment?: CommentRecord];

  // Events about the weekly picture and the lines of text that users write about it (一图一句)
  /** The number of likes or comments of a text has changed, or whether the user likes it. */
  'vellumora-works-update': [id: number, fields: { hasLiked?: boolean; likes?: number; comments?: number }];
  'vellumora-works-deleted': [id: number];
  /** Somebody has commented on this text of the user, or replied to the user's comment on it. */
  'talk-comment': [textId: number];

  // Events about the mood wall
  /** The user has published a mood of this kind. */
  'mood-wall-published': [kind: number];
  /** Somebody has liked a mood or commented on it. */
  'mood-wall-news': [moodId: number];

  // Events about creating pictures and videos
  'explore-show-camera': NoArgs;
  'present-video': NoArgs;
  'watermark-update': NoArgs;
  /** The user has created or changed a sentence of their own. */
  'user-words-updated': NoArgs;
  'favorite-sentence-added': NoArgs;

  /**
   * The user has removed a work, a sentence or a photo from the favourites. An open list of favourites still shows it.
   */
  'favorite-removed': NoArgs;

  // Events of the photo editor
  'pe-elements-recent-update': NoArgs;

  // Events whose names consist of a fixed prefix and an id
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

  /**
   * Sets how many listeners an event may have before the debug log reports it. All listeners are called nevertheless.
   */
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

  /** Removes one registration of exactly this function. */
  removeListener<Name extends AppEventName>(name: Name, handler: AppEventHandler<Name>): void {
    const handlers = this.handlers.get(name) ?? [];
    const found = handlers.indexOf(handler as Handler);
    if (found < 0) return;
    const rest = handlers.filter((_, index) => index !== found);
    if (rest.length > 0) this.handlers.set(name, rest);
    else this.handlers.delete(name);
  }

  /** Calls all listeners synchronously, in the order in which they were added. */
  emit<Name extends AppEventName>(name: Name, ...args: AppEvents[Name]): void {
    for (const handler of this.handlers.get(name) ?? []) handler(...args);
  }
}
