/** The client of the chat service: conversations that are kept up to date, and their messages. */
import { serviceTime } from '@/platform/clock';
import type { Unsubscribe } from '@/platform/contracts';
import { uniqueName } from '@/platform/fileNames';

import type { Connection } from './connection';
import {
  userIdOf,
  type ChatMessageAttributes,
  type ConversationRecord,
  type Marks,
  type MessageRecord,
  type News,
} from './protocol';

export interface ChatMessage {
  id: string;
  /** The sender's chat id. */
  from: string;
  text: string;
  timestamp: Date;
  attributes: ChatMessageAttributes;
}

const toMessage = (record: MessageRecord): ChatMessage => ({
  ...record,
  id: String(record.id),
  timestamp: new Date(record.timestamp),
});

/** Creates a message that hasn't been sent yet. The app generates its id, which the service later replaces. */
export function newMessage(text: string, attributes: ChatMessageAttributes = {}): ChatMessage {
  return { id: uniqueName(), from: '', text, timestamp: new Date(serviceTime()), attributes };
}

/** A time, in milliseconds or as a date. */
type Time = number | Date;

export interface HistoryOptions {
  /** If set, only messages before this time are returned. Otherwise the newest messages are returned. */
  startTime?: Time;
  /** If set, only messages newer than this time are returned. */
  endTime?: Time;
  limit?: number;
}

const inMilliseconds = (time?: Time) => (time ? Number(time) : undefined);

/**
 * A conversation of the signed-in user. There is one object for each conversation, which is updated when something
 * changes.
 */
export class RealtimeConversation {
  readonly id: string;
  /** Always false, because all conversations are between users and none with the service. */
  readonly system = false;
  creator!: string;
  /** The chat ids of the members. */
  members!: string[];
  attributes!: ConversationRecord['attributes'];
  createAt?: Date;
  lastMessage?: ChatMessage;
  muted!: boolean;
  unreadMessagesCount!: number;
  /** Increases with every change, so that views know when to render again. */
  version = 0;
  private readonly listeners = new Set<(message: ChatMessage) => void>();
  private readonly watchers = new Set<() => void>();

  constructor(
    private readonly connection: Connection,
    private readonly chatId: string,
    record: ConversationRecord,
  ) {
    this.id = record.id;
    this.follow(record);
  }

  get lastMessageAt(): Date | undefined {
    return this.lastMessage?.timestamp;
  }

  follow(record: ConversationRecord): void {
    this.creator = record.creator;
    this.members = record.members;
    this.attributes = record.attributes;
    this.createAt = record.createAt ? new Date(record.createAt) : undefined;
    this.lastMessage = record.lastMessage && toMessage(record.lastMessage);
    this.muted = record.muted;
    this.unreadMessagesCount = record.unreadMessagesCount;
    this.tell();
  }

  onChange(watcher: () => void): Unsubscribe {
    this.watchers.add(watcher);
    return () => void this.watchers.delete(watcher);
  }

  private tell(): void {
    this.version += 1;
    for (const watcher of this.watchers) watcher();
  }

  onMessage(listener: (message: ChatMessage) => void): Unsubscribe {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  receive(message: ChatMessage): void {
    for (const listener of this.listeners) listener(message);
  }

  /** Loads messages, the oldest first. */
  async queryMessages({ startTime, endTime, limit }: HistoryOptions): Promise<ChatMessage[]> {
    const times = { startTime: inMilliseconds(startTime), endTime: inMilliseconds(endTime) };
    const records = await this.connection.ask('history', { id: this.id, limit, ...times });
    return records.map(toMessage);
  }

  /** Sends a message. The service stores it only once, however often it is sent. */
  async send({ id: sendId, text, attributes }: ChatMessage): Promise<ChatMessage> {
    const message = toMessage(await this.connection.ask('send', { id: this.id, text, attributes, sendId }));
    if (Number(message.timestamp) > Number(this.lastMessageAt ?? 0)) this.lastMessage = message;
    this.tell();
    return message;
  }

  async update(old: Pick<ChatMessage, 'id'>, { text, attributes }: ChatMessage): Promise<void> {
    await this.connection.ask('rewrite', { id: this.id, message: Number(old.id), text, attributes });
    if (this.lastMessage?.id === old.id) this.lastMessage = { ...this.lastMessage, text, attributes };
    this.tell();
  }

  async read(): Promise<void> {
    this.unreadMessagesCount = 0;
    this.tell();
    await this.connection.ask('read', { id: this.id });
  }

  async setMuted(muted: boolean): Promise<void> {
    await this.connection.ask('mute', { id: this.id, muted });
    this.muted = muted;
    this.tell();
  }

  async save(marks: Marks): Promise<void> {
    await this.connection.ask('save', { id: this.id, marks });
    const userId = userIdOf(this.chatId);
    const entries = Object.entries(marks).map(([name, value]) => [name, JSON.stringify({ [userId]: value })]);
    this.attributes = { ...this.attributes, ...Object.fromEntries(entries) };
    this.tell();
  }
}

export interface ServiceClientListeners {
  onMessage: (message: ChatMessage, conversation: RealtimeConversation) => void;
  onUnread: (conversations: RealtimeConversation[]) => void;
}

/** The signed-in user's access to the chat service. */
export class ServiceClient {
  /** The conversations that the service has sent so far, by id. They include all with unread messages. */
  readonly conversations = new Map<string, RealtimeConversation>();

  constructor(
    private readonly connection: Connection,
    private readonly chatId: string,
    private readonly listeners: ServiceClientListeners,
  ) {}

  /** Returns the conversation with this user. Creates it if it doesn't exist. */
  async createConversation(member: string, name: string): Promise<RealtimeConversation> {
    return this.keep(await this.connection.ask('open', { member, name }));
  }

  /** Returns the user's conversations, the most recent first. */
  async queryConversations(limit: number): Promise<RealtimeConversation[]> {
    const records = await this.connection.ask('find', { limit });
    return records.map((record) => this.keep(record));
  }

  receive(news: News): void {
    if (news.news === 'unread') {
      this.listeners.onUnread(news.conversations.map((record) => this.keep(record)));
      return;
    }
    const conversation = this.keep(news.conversation);
    const message = toMessage(news.message);
    conversation.receive(message);
    // Messages that arrived during an interruption only change the unread count. A series of old banners would disturb
    // the user.
    if (!news.late) this.listeners.onMessage(message, conversation);
  }

  private keep(record: ConversationRecord): RealtimeConversation {
    const known = this.conversations.get(record.id);
    if (known) {
      known.follow(record);
      return known;
    }
    const conversation = new RealtimeConversation(this.connection, this.chatId, record);
    this.conversations.set(record.id, conversation);
    return conversation;
  }
}
