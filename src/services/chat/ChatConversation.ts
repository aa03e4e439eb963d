import type { Unsubscribe } from '@/platform/contracts';

import { API } from '../endpoints';
import { userIdOf, type ChatMessageAttributes, type Marks } from './protocol';
import { newMessage, type ChatMessage, type HistoryOptions, type RealtimeConversation } from './realtime';

/** The other member's chat id, or an empty text when the user is alone in the conversation. */
export function partnerOf({ members }: { members: string[] }): string {
  return members.find((chatId) => chatId !== User.getChatId()) ?? '';
}

/** The signed-in user's entry of a mark. */
export function ownMark<Name extends keyof Marks>(conversation: RealtimeConversation, name: Name): Marks[Name] {
  return JSON.parse(conversation.attributes[name] ?? '{}')[User.user_id];
}

/** A private conversation, as the screens use it. There is one object for each, which stays current. */
export class ChatConversation {
  readonly id: string;

  constructor(private readonly conversation: RealtimeConversation) {
    this.id = conversation.id;
  }

  get muted(): boolean {
    return this.conversation.muted;
  }

  /** Counts up with every change, for views that show the conversation. */
  get version(): number {
    return this.conversation.version;
  }

  /** Seconds: the last message, or the beginning; 0 when the user knows of neither. */
  get lastMessageAt(): number {
    return Number(this.conversation.lastMessageAt ?? this.conversation.createAt ?? 0) / 1000;
  }

  /** The newest message, unless the user has cleared or deleted it. */
  get lastMessage(): ChatMessage | undefined {
    const { lastMessage } = this.conversation;
    const isGone =
      !lastMessage ||
      Number(lastMessage.timestamp) <= this.clearedAt ||
      lastMessage.attributes.deleteBy?.includes(User.user_id);
    return isGone ? undefined : lastMessage;
  }

  /** Milliseconds: what was said until then is gone for the user. */
  get clearedAt(): number {
    return ownMark(this.conversation, 'qlClearAt') ?? 0;
  }

  /** Hears each message that arrives. */
  onMessage(listener: (message: ChatMessage) => void): Unsubscribe {
    return this.conversation.onMessage(listener);
  }

  /** Hears that something is new in what the conversation tells of itself. */
  onChange = (listener: () => void): Unsubscribe => this.conversation.onChange(listener);

  /** The other member's chat id. */
  get partner(): string {
    return partnerOf(this.conversation);
  }

  /** The other member's user id as text. */
  getUserId(): string {
    return userIdOf(this.partner);
  }

  async getUserInfo() {
    const userId = this.getUserId();
    if (!userId) throw new Error('chat user id error');
    return post({ url: API.users.info, data: { user_id: Number(userId) }, alertOnError: false });
  }

  /** Messages before `startTime` (the newest without one) and after the user last cleared the history; oldest first. */
  queryMessages(options: HistoryOptions = {}): Promise<ChatMessage[]> {
    return this.conversation.queryMessages({ ...options, endTime: this.clearedAt || options.endTime });
  }

  sendMessage(text: string, attributes?: ChatMessageAttributes): Promise<ChatMessage> {
    return this.send(newMessage(text, attributes));
  }

  /** Also again, when nobody knows whether it arrived: the message is there once. */
  send(message: ChatMessage): Promise<ChatMessage> {
    const { user_id, username, avatar } = User;
    const attributes = { fromUser: { user_id, username, avatar }, ...message.attributes };
    return this.conversation.send({ ...message, attributes });
  }

  getUnreadCount(): number {
    return this.conversation.unreadMessagesCount;
  }

  setRead(): void {
    // Unread messages are counted again when the service can't be reached now.
    this.conversation.read().catch(() => undefined);
  }

  setMuted(muted: boolean): Promise<void> {
    return this.conversation.setMuted(muted);
  }

  isPinned(): boolean {
    return ownMark(this.conversation, 'qlPinned') === true;
  }

  async setPinned(isPinned: boolean): Promise<void> {
    await this.conversation.save({ qlPinned: isPinned });
    EventEmitter.emit('conversations-update');
  }

  /** Takes all that has been said away from the user; the partner keeps it. */
  clear(): Promise<void> {
    return this.conversation.save({ qlClearAt: this.newestTime() });
  }

  /** The same, and the conversation stays out of the list until something new is said. */
  async remove(): Promise<void> {
    const time = this.newestTime();
    await this.conversation.save({ qlClearAt: time, qlRemoveAt: time + 1 });
    EventEmitter.emit('conversations-update');
  }

  /** Takes one message away from the user. */
  hideMessage(message: Pick<ChatMessage, 'id' | 'text' | 'attributes'>): Promise<void> {
    const { text, attributes } = message;
    const deleteBy = [...(attributes.deleteBy ?? []), User.user_id];
    return this.conversation.update(message, newMessage(text, { ...attributes, deleteBy }));
  }

  /** By the service's clock: that of the phone may be wrong. */
  private newestTime(): number {
    return Number(this.conversation.lastMessageAt ?? 0);
  }
}
