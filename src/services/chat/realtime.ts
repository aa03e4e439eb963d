/** The chat service as the app uses it: conversations that stay current, and their messages. */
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

/** A text that hasn't been sent yet. Its id is the sender's own until the service gives it one. */
export function newMessage(text: string, attributes: ChatMessageAttributes = {}): ChatMessage {
  return { id: uniqueName(), from: '', text, timestamp: new Date(serviceTime()), attributes };
}

/** Milliseconds or a date. */
type Time = number | Date;

export interface HistoryOptions {
  /** Messages before this time; the newest ones when absent. */
  startTime?: Time;
  /** Nothing of this time or older. */
  endTime?: Time;
  limit?: number;
}

const inMilliseconds = (time?: Time) => (time ? Number(time) : undefined);

/** A conversation of the signed-in user. There is one object for each, which follows what happens in it. */
export class RealtimeConversation {
  readonly id: string;
  /** Conversations are between people; the service has none of its own. */
  readonly system = false;
  creator!: string;
  /** Chat ids. */
  members!: string[];
  attributes!: ConversationRecord['attributes'];
  createAt?: Date;
  lastMessage?: ChatMessage;
  muted!: boolean;
  unreadMessagesCount!: number;
  /** Counts up with every change. */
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

  /** Oldest first. */
  async queryMessages({ startTime, endTime, limit }: HistoryOptions): Promise<ChatMessage[]> {
    const times = { startTime: inMilliseconds(startTime), endTime: inMilliseconds(endTime) };
    const records = await this.connection.ask('history', { id: this.id, limit, ...times });
    return records.map(toMessage);
  }

  /** However often a message is sent, the service keeps it once. */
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

/** The signed-in user at the chat service. */
export class ServiceClient {
  private readonly conversations = new Map<string, RealtimeConversation>();

  constructor(
    private readonly connection: Connection,
    private readonly chatId: string,
    private readonly listeners: ServiceClientListeners,
  ) {}

  /** The one conversation with this person, made when there is none. */
  async createConversation(member: string, name: string): Promise<RealtimeConversation> {
    return this.keep(await this.connection.ask('open', { member, name }));
  }

  /** The last to be spoken in first. */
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
    // After a break the unread count tells of it; a row of old banners would only be in the way.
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
