/**
 * What the app and the chat service say to each other: JSON texts over one WebSocket. The app asks,
 * each question under a number of its own, and gets one answer to it; the service also brings news
 * unasked. Both sides take these types from here, so this file imports nothing.
 *
 * People are named by their chat id: the user id, "-" and a suffix. Who speaks follows from the ticket
 * that opened the socket, never from a frame.
 */

export const chatSocketPath = '/rtm/chat';

/** Why the service closes a socket, of the chat or of the live notices. */
export const TICKET_REFUSED = 4401;
/** The user's sign-in has ended there: the socket needn't come back. */
export const SIGNED_OUT = 4403;

/** The user id of a chat id, as text. */
export const userIdOf = (chatId: string): string => chatId.split('-', 1)[0];

interface FromUser {
  user_id: number;
  username: string;
  avatar: string;
}

/** What travels with a text. */
export interface ChatMessageAttributes {
  /** The sender as of the time of sending; the service fills it in. */
  fromUser?: FromUser;
  attachment?: { type: string; uri: string; width: number; height: number };
  /** Ids of the users who deleted the message for themselves. */
  deleteBy?: number[];
}

export interface MessageRecord {
  /** Grows with every message. */
  id: number;
  from: string;
  text: string;
  attributes: ChatMessageAttributes;
  /** Milliseconds. No two messages of a conversation share one. */
  timestamp: number;
}

/** What each member sets in a conversation for themselves; times in milliseconds. */
export interface Marks {
  /** Stands above the others in the list. */
  qlPinned?: boolean;
  /** Messages up to this time are gone for the member. */
  qlClearAt?: number;
  /** Out of the member's list until something is said after this time. */
  qlRemoveAt?: number;
}

/** A conversation as one of its members sees it. */
export interface ConversationRecord {
  id: string;
  name: string;
  creator: string;
  members: string[];
  /** Marks, each the JSON text of an object by user id. The service tells members their own entries alone. */
  attributes: Partial<Record<keyof Marks, string>>;
  /** Milliseconds; told to the creator alone, so that nobody is shown a talk in which nothing was said. */
  createAt?: number;
  lastMessage?: MessageRecord;
  muted: boolean;
  unreadMessagesCount: number;
}

/** Each question with its answer. */
interface ChatQuestions {
  /** The first question on a socket. `since`: the newest message known; what came after it follows as news. */
  login: (ask: { ticket: string; since?: number }) => { newest: number };
  ping: (ask: object) => object;
  /** The one conversation of these two people, made when there is none. */
  open: (ask: { member: string; name: string }) => ConversationRecord;
  /** Conversations of the asking user, the last to be spoken in first. */
  find: (ask: { limit: number }) => ConversationRecord[];
  /** Messages before `startTime` (or the newest) and after `endTime`, oldest first. */
  history: (ask: { id: string; startTime?: number; endTime?: number; limit?: number }) => MessageRecord[];
  /** `sendId` is made by the sender: a message that comes again with the same one is there already. */
  send: (ask: { id: string; text: string; attributes: ChatMessageAttributes; sendId?: string }) => MessageRecord;
  /** Of another person's message only the asking user's own place in `deleteBy` is taken. */
  rewrite: (ask: { id: string; message: number; text: string; attributes: ChatMessageAttributes }) => object;
  read: (ask: { id: string }) => object;
  mute: (ask: { id: string; muted: boolean }) => object;
  /** Sets the asking user's own marks; the other member's stay. */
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
  /** `late`: said while this socket was away, or hidden on another device since. */
  | { news: 'message'; conversation: ConversationRecord; message: MessageRecord; late?: true }
  | { news: 'unread'; conversations: ConversationRecord[] };
