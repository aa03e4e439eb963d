/**
 * The protocol between the app and the chat service: JSON messages over one WebSocket. The app numbers its requests
 * ("questions"), and each gets one response with the same number. The service also sends events ("news") without a
 * request. Both sides import these types, so this file imports nothing.
 *
 * Users are identified by their chat id: the user id, "-" and a suffix. The ticket that opened the socket determines
 * who sends a message, never the message itself.
 */

export const chatSocketPath = '/rtm/chat';

/** Close code of the sockets for chat and push notifications: the service has refused the ticket. */
export const TICKET_REFUSED = 4401;
/**
 * Close code of the sockets for chat and push notifications: the user's sign-in has ended. New tickets are only issued
 * after another sign-in.
 */
export const SIGNED_OUT = 4403;

/** Returns the user id that a chat id contains, as a string. */
export const userIdOf = (chatId: string): string => chatId.split('-', 1)[0];

interface FromUser {
  user_id: number;
  username: string;
  avatar?: string;
}

/** Data that accompanies the text of a message. */
export interface ChatMessageAttributes {
  /** The sender's profile at the time of sending. The service fills it in. */
  fromUser?: FromUser;
  attachment?: { type: string; uri: string; width: number; height: number };
  /** Ids of the users who have deleted the message for themselves. */
  deleteBy?: number[];
}

export interface MessageRecord {
  /** The message's id. Each new message has a higher id than all messages before. */
  id: number;
  from: string;
  text: string;
  attributes: ChatMessageAttributes;
  /** When the message was sent, in milliseconds. No two messages of a conversation have the same timestamp. */
  timestamp: number;
}

/** Settings that each member of a conversation makes only for themselves. All times are in milliseconds. */
export interface Marks {
  /** Whether the conversation is pinned to the top of the member's list. */
  qlPinned?: boolean;
  /** Messages up to this time are hidden from the member. */
  qlClearAt?: number;
  /** The conversation is missing from the member's list until there is a message after this time. */
  qlRemoveAt?: number;
}

/** A conversation as one of its members sees it. */
export interface ConversationRecord {
  id: string;
  name: string;
  creator: string;
  members: string[];
  /**
   * The members' own settings for the conversation. For each field of `Marks`, a JSON string of an object with the
   * values by user id. The service sends each member only their own values.
   */
  attributes: Partial<Record<keyof Marks, string>>;
  /**
   * When the conversation was created, in milliseconds. Sent only to the member who created it, so that the other
   * member doesn't see an empty conversation.
   */
  createAt?: number;
  lastMessage?: MessageRecord;
  muted: boolean;
  unreadMessagesCount: number;
}

/** The requests of the app, with their responses. */
interface ChatQuestions {
  /**
   * Must be the first request on a socket. `since` is the id of the newest message that the app knows; newer messages
   * follow as events.
   */
  login: (ask: { ticket: string; since?: number }) => { newest: number };
  ping: (ask: object) => object;
  /** Returns the conversation between the user and `member`. Creates it if it doesn't exist. */
  open: (ask: { member: string; name: string }) => ConversationRecord;
  /** Returns the user's conversations, the most recent first. */
  find: (ask: { limit: number }) => ConversationRecord[];
  /** Returns the messages before `startTime` (or the newest) and after `endTime`, the oldest first. */
  history: (ask: { id: string; startTime?: number; endTime?: number; limit?: number }) => MessageRecord[];
  /**
   * Sends a message. The sender generates `sendId`, by which the service recognises a message that is sent repeatedly.
   */
  send: (ask: { id: string; text: string; attributes: ChatMessageAttributes; sendId?: string }) => MessageRecord;
  /**
   * Hides a message from the requesting user, or shows it again: only the user's own entry in `deleteBy` changes. The
   * text and the attachment, which the app also sends, are ignored.
   */
  rewrite: (ask: { id: string; message: number; text: string; attributes: ChatMessageAttributes }) => object;
  read: (ask: { id: string }) => object;
  mute: (ask: { id: string; muted: boolean }) => object;
  /** Stores the requesting user's own marks. The other member's marks stay unchanged. */
  save: (ask: { id: string; marks: Marks }) => object;
  quit: (ask: { id: string }) => object;
}

export type QuestionName = keyof ChatQuestions;
export type Ask<Name extends QuestionName> = Parameters<ChatQuestions[Name]>[0];
export type Answer<Name extends QuestionName> = ReturnType<ChatQuestions[Name]>;

export interface QuestionFrame {
  number: number;
  question: QuestionName;
  ask: object;
}

export type AnswerFrame = { number: number; answer: unknown } | { number: number; error: string };

export type News =
  /**
   * `late` is true if the message was sent while this socket was disconnected, or if the user has hidden it on another
   * device since.
   */
  | { news: 'message'; conversation: ConversationRecord; message: MessageRecord; late?: true }
  | { news: 'unread'; conversations: ConversationRecord[] };
