/** Endpoints for notices, and for the sockets that deliver notices and chat messages. */
import type { CommentRecord } from './comments';
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { WorksRecord } from './works';

/** The content of a live notice: what happened, and to which record. */
export interface LiveNotice {
  type: string;
  subject?: string;
  text?: string;
  content?: string;
  works?: { id: number };
  comment?: { id: number; content?: string };
  mood?: { id: number };
  /** The user's own comment on somebody else's mood, which was answered. */
  moodComment?: { id: number };
  /** A comment on a text that the user wrote in a talk. */
  talkComment?: { id: number; textId: number };
}

/** A notice as the push socket delivers it, and as the list of missed notices contains it. */
export interface NoticeRecord {
  /** What happened, such as a like or a comment, and to which work. */
  message: LiveNotice;
  /** The id of the notice itself. */
  objId: number;
  from?: UserRecord;
  /** The time of the notice in Unix seconds. */
  create_at?: number;
}

/** The categories of notices. "followed" is a part of "system" that can be requested separately. */
export type NoticeType = 'works-comment' | 'works-like' | 'system' | 'mention' | 'followed';

/** A notice as the service stores it. */
export interface StoredNotice {
  id: number;
  type: NoticeType;
  /**
   * What the notice is about. System notices: "followed", or the type of event. Mentions: whether a work or a comment
   * mentions the user.
   */
  relate_type?: string;
  /** The time of the notice in Unix seconds. */
  create_at: number;
  status: 'new' | 'read';
  from_user?: UserRecord;

  // The following four fields belong to notices about an event.
  subject?: string;
  /** The text of the notice, plain or as HTML. */
  content?: string;
  url?: string;
  works_id?: number;

  /** The work that the notice is about. */
  works?: WorksRecord;
  /** The original work, if `works` is a repost. */
  forwardWorks?: WorksRecord;
  comment?: Pick<CommentRecord, 'id' | 'content'>;
  /** The mood below which the reply was written. */
  mood?: { id: number; picture: string };
  /** The text in a talk that the comment is about. */
  talkText?: { id: number; isOwn: boolean; picture: string };
}

/** The latest notice of a category. */
export interface NoticeGroup extends Pick<StoredNotice, 'type' | 'relate_type' | 'subject' | 'from_user'> {
  /** The time of the latest notice in Unix seconds. */
  lastMessageAt: number;
}

export interface UnreadNotices {
  /** The number of unread notices in all categories. */
  count: number;
  systems: number;
  likes: number;
  comments: number;
  followeds: number;
  mentions: number;
}

export const noticesEndpoints = ({ host, msHost, wsHost }: Bases) => ({
  getNewMessages: `${host}messages`,
  messages: {
    getNotifications: at<object, { notifications?: NoticeRecord[] }>(`${host}messages/notifications`),
    setReadNotifications: at<{ message: { type: string; objId: number }[] }, { message: string }>(
      `${host}messages/notifications/read`,
    ),
    getUnReadCount: at<{ systemOnly?: boolean }, UnreadNotices>(`${host}messages/unread/count`),
    list: at<Page & { type: NoticeType }, { messages?: StoredNotice[] }>(`${host}messages`),
    groups: at<{ type: 'index' }, { messages?: NoticeGroup[] }>(`${host}messages/groups`),
    /** Marks one notice as read. */
    setStatus: at<{ message_id: number }, object>(`${host}messages/status`),
    setAllRead: at<{ type: NoticeType }, object>(`${host}messages/set-all-read`),
    delete: at<{ message_id: number }, object>(`${host}messages/delete`),
    /**
     * Deletes all notices of a category. The categories "works-comment" and "works-like" are called "comment" and
     * "like" here.
     */
    deleteAll: at<{ type: 'comment' | 'like' | 'system' | 'mention' | 'followed' }, object>(
      `${host}messages/delete-all`,
    ),
  },
  /** Returns the address of the push socket. */
  pushSocket: at<{ userId: number | string }, { endPoint: string }>(`${wsHost}endpoint`),
  /** Returns a ticket with which the signed-in user connects to the chat service. */
  chatTicket: at<{ chatId: string }, { ticket: string }>(`${wsHost}chat/ticket`),
  users: {
    bindPushDeviceId: at<{ pushDeviceId: string; userId?: number; username?: string; mobile?: string | null }, object>(
      `${msHost}push-notification/bind-device`,
    ),
  },
});
