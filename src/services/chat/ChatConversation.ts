import type { Unsubscribe } from '@/platform/contracts';

import { API } from '../endpoints';
import { userIdOf, type ChatMessageAttributes, type Marks } from './protocol';
import { newMessage, type ChatMessage, type HistoryOptions, type RealtimeConversation } from './realtime';

/** Returns the other member's chat id, or an empty string if the user is the only member of the conversation. */
export function partnerOf({ members }: { members: string[] }): string {
  return members.find((chatId) => chatId !== User.getChatId()) ?? '';
}

/** Returns the signed-in user's own value of a mark, such as whether the user has pinned the conversation. */
export function ownMark<Name extends keyof Marks>(conversation: RealtimeConversation, name: Name): Marks[Name] {
  return JSON.parse(conversation.attributes[name] ?? '{}')[User.user_id];
}

/**
 * A private conversation, as the screens use it. There is one object for each conversation, which is updated when
 * something changes.
 */
export class ChatConversation {
  readonly id: string;

  constructor(private readonly conversation: RealtimeConversation) {
    this.id = conversation.id;
  }

  get muted(): boolean {
    return this.conversation.muted;
  }

  /** Increases with every change, so that views know when to render again. */
  get version(): number {
    return this.conversation.version;
  }

  /** The time of the last message in seconds, or of the conversation's creation. 0 if the user knows neither. */
  get lastMessageAt(): number {
    return Number(this.conversation.lastMessageAt ?? this.conversation.createAt ?? 0) / 1000;
  }

  /** The newest message, or undefined if the user has cleared the conversation or deleted the message. */
  get lastMessage(): ChatMessage | undefined {
    const { lastMessage } = this.conversation;
    const isGone =
      !lastMessage ||
      Number(lastMessage.timestamp) <= this.clearedAt ||
      lastMessage.attributes.deleteBy?.includes(User.user_id);
    return isGone ? undefined : lastMessage;
  }

  /** Messages up to this time, in milliseconds, are hidden because the user has cleared the conversation. */
  get clearedAt(): number {
    return ownMark(this.conversation, 'qlClearAt') ?? 0;
  }

  /** Calls the listener with each message that arrives. */
  onMessage(listener: (message: ChatMessage) => void): Unsubscribe {
    return this.conversation.onMessage(listener);
  }

  /**
   * Calls the listener when the conversation changes, for example its last message or its number of unread messages.
   */
  onChange = (listener: () => void): Unsubscribe => this.conversation.onChange(listener);

  /** The chat id of the conversation's other member. */
  get partner(): string {
    return partnerOf(this.conversation);
  }

  /** Returns the other member's user id as a string. */
  getUserId(): string {
    return userIdOf(this.partner);
  }

  async getUserInfo() {
    const userId = this.getUserId();
    if (!userId) throw new Error('chat user id error');
    return post({ url: API.users.info, data: { user_id: Number(userId) }, alertOnError: false });
  }

  /**
   * Loads messages, the oldest first. Returns those before `startTime`, or the newest if it is absent, but none from
   * before the user last cleared the conversation.
   */
  queryMessages(options: HistoryOptions = {}): Promise<ChatMessage[]> {
    return this.conversation.queryMessages({ ...options, endTime: this.clearedAt || options.endTime });
  }

  sendMessage(text: string, attributes?: ChatMessageAttributes): Promise<ChatMessage> {
    return this.send(newMessage(text, attributes));
  }

  /**
   * Sends a message. If a response was lost, the same message can safely be sent again, because the service stores it
   * only once.
   */
  send(message: ChatMessage): Promise<ChatMessage> {
    const { user_id, username, avatar } = User;
    const attributes = { fromUser: { user_id, username, avatar }, ...message.attributes };
    return this.conversation.send({ ...message, attributes });
  }

  getUnreadCount(): number {
    return this.conversation.unreadMessagesCount;
  }

  setRead(): void {
    // If the service can't be reached, the messages will simply count as unread again.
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

  /** Hides all messages so far from the user. The other member keeps them. */
  clear(): Promise<void> {
    return this.conversation.save({ qlClearAt: this.newestTime() });
  }

  /** Clears the conversation and hides it from the user's list until a new message arrives. */
  async remove(): Promise<void> {
    const time = this.newestTime();
    await this.conversation.save({ qlClearAt: time, qlRemoveAt: time + 1 });
    EventEmitter.emit('conversations-update');
  }

  /** Hides one message from the user. The other member keeps it. */
  hideMessage(message: Pick<ChatMessage, 'id' | 'text' | 'attributes'>): Promise<void> {
    const { text, attributes } = message;
    const deleteBy = [...(attributes.deleteBy ?? []), User.user_id];
    return this.conversation.update(message, newMessage(text, { ...attributes, deleteBy }));
  }

  /**
   * The time of the newest message, in milliseconds. Comes from the service, because the device's clock may be wrong.
   */
  private newestTime(): number {
    return Number(this.conversation.lastMessageAt ?? 0);
  }
}
