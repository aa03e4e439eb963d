/** Notices, and the sockets by which they and chat messages come. */
import type { CommentRecord } from './comments';
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { WorksRecord } from './works';

/** What a live notice tells, and of what. */
export interface LiveNotice {
  type: string;
  subject?: string;
  text?: string;
  content?: string;
  works?: { id: number };
  comment?: { id: number; content?: string };
  mood?: { id: number };
  /** What was answered below somebody else's mood. */
  moodComment?: { id: number };
  /** What was said about a text of a picture talk. */
  talkComment?: { id: number; textId: number };
}

/** A notice as it comes by itself, and as those that were missed are listed. */
export interface NoticeRecord {
  /** What happened, such as a like or a comment, and to which work. */
  message: LiveNotice;
  /** The notice's own id. */
  objId: number;
  from?: UserRecord;
  /** Unix seconds. */
  create_at?: number;
}

/** The kinds of notices. "followed" is a part of "system" that can be listed by itself. */
export type NoticeType = 'works-comment' | 'works-like' | 'system' | 'mention' | 'followed';

/** A notice as the service keeps it. */
export interface StoredNotice {
  id: number;
  type: NoticeType;
  /** Of a system notice "followed", or the kind of event; of a mention where it stands. */
  relate_type?: string;
  /** Unix seconds. */
  create_at: number;
  status: 'new' | 'read';
  from_user?: UserRecord;

  // of an event
  subject?: string;
  /** Text, or HTML. */
  content?: string;
  url?: string;
  works_id?: number;

  /** The work that it is about. */
  works?: WorksRecord;
  /** The work that `works` passes on. */
  forwardWorks?: WorksRecord;
  comment?: Pick<CommentRecord, 'id' | 'content'>;
  /** The mood that the answer stands below. */
  mood?: { id: number; picture: string };
  /** The text of a picture talk that the comment is about. */
  talkText?: { id: number; isOwn: boolean; picture: string };
}

/** The newest notice of a kind. */
export interface NoticeGroup extends Pick<StoredNotice, 'type' | 'relate_type' | 'subject' | 'from_user'> {
  /** Unix seconds. */
  lastMessageAt: number;
}

export interface UnreadNotices {
  /** All of them. */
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
    /** One is read. */
    setStatus: at<{ message_id: number }, object>(`${host}messages/status`),
    setAllRead: at<{ type: NoticeType }, object>(`${host}messages/set-all-read`),
    delete: at<{ message_id: number }, object>(`${host}messages/delete`),
    /** Two kinds have shorter names here. */
    deleteAll: at<{ type: 'comment' | 'like' | 'system' | 'mention' | 'followed' }, object>(
      `${host}messages/delete-all`,
    ),
  },
  /** Answers the address of the push socket. */
  pushSocket: at<{ userId: number | string }, { endPoint: string }>(`${wsHost}endpoint`),
  /** Gives the signed-in user a ticket to the chat service. */
  chatTicket: at<{ chatId: string }, { ticket: string }>(`${wsHost}chat/ticket`),
  users: {
    bindPushDeviceId: at<{ pushDeviceId: string; userId?: number; username?: string; mobile?: string | null }, object>(
      `${msHost}push-notification/bind-device`,
    ),
  },
});
